import { t } from '#/core/i18n';
import { logError } from '#/core/log';
import { type MaybeNavigator, storage } from '#/core/session';
import { clearCookies } from '#/platform/shell';
import { Toast } from '#/widgets/Toast';
import { loginOut, uaaLoginOut } from './api/account';
import { eventsAppLogout } from './events';
import { AppDatabaseManager, clearCache } from './responseCache';
import { resetNotificationsDevices } from './tenant';

/** Lets the requests that still need the login go first. */
const HEAD_START = 500;
/** How long the user waits for a server that does not answer. */
const PATIENCE = 3000;

const wait = (milliseconds: number) => new Promise<void>((done) => setTimeout(done, milliseconds));

const logOutAtServer = async () => {
  await uaaLoginOut();
  await loginOut();
};

let isEnding = false;

/** Ends the login on the server and on this device, and opens the login page whatever the server says. */
export const endSession = async (navigation?: MaybeNavigator): Promise<void> => {
  if (isEnding) return;
  isEnding = true;
  Toast.loading(t('退出中...'), 10);
  const attempt = async (step: () => unknown) => {
    try {
      await step();
    } catch (error) {
      logError('退出出错', error);
    }
  };
  await attempt(() => eventsAppLogout({ projectId: storage.loadProject() }));
  await attempt(resetNotificationsDevices);
  await attempt(clearCookies);
  clearCache();
  await attempt(AppDatabaseManager.close);
  await wait(HEAD_START);
  await Promise.race([attempt(logOutAtServer), wait(PATIENCE)]);
  isEnding = false;
  Toast.hide();
  storage.logout();
  storage.gotoLogin(navigation);
};
