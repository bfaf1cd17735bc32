import { t } from '#/core/i18n';
import { logError } from '#/core/log';
import { type MaybeNavigator, storage } from '#/core/session';
import { clearCookies } from '#/platform/shell';
import { AppDatabaseManager, clearCache } from '#/transport/responseCache';
import { Toast } from '#/widgets/overlay/Toast';
import { loginOut, uaaLoginOut } from '../account';
import { eventsAppLogout } from '../events';
import { resetNotificationsDevices } from '../push';
import { LoginDataCache } from './loginDataCache';
import { storePendingLogout } from './pendingLogouts';

/** In milliseconds. Requests that still need the login get this time to finish. */
const TIME_FOR_REQUESTS = 500;
/** In milliseconds. The user waits no longer for a server that does not answer. */
const LONGEST_WAIT = 3000;

const wait = (milliseconds: number) => new Promise<void>((done) => setTimeout(done, milliseconds));

/** If one step fails, the others must still run. */
const attempt = async (step: () => unknown): Promise<void> => {
  try {
    await step();
  } catch (error) {
    logError('退出出错', error);
  }
};

const endServerLogin = async (token: string, onHeard: () => void): Promise<void> => {
  void attempt(() => eventsAppLogout({ projectId: storage.loadProject() }));
  void attempt(resetNotificationsDevices);
  await wait(TIME_FOR_REQUESTS);
  await attempt(async () => {
    await uaaLoginOut();
    onHeard();
    // The user may have logged in again before a slow server answered.
    if (storage.getLoginToken() === token) await loginOut();
  });
};

interface Leaving {
  navigation?: MaybeNavigator;
  /** Also forgets who was logged in, and the last project. */
  forget?: boolean;
  /** Why the session ends, if the user has not asked for it. */
  reason?: string;
}

let isEnding = false;

/** Ends the login on the server and on this device, and opens the login page even if the server does not answer. */
export const endSession = async ({ navigation, forget, reason }: Leaving = {}): Promise<void> => {
  if (isEnding) return;
  isEnding = true;
  Toast.loading(t('退出中...'), 10);
  const token = storage.getLoginToken();
  let isHeard = false;
  const leaving = endServerLogin(token, () => {
    isHeard = true;
  });
  await Promise.race([leaving, wait(TIME_FOR_REQUESTS + LONGEST_WAIT)]);
  if (token && !isHeard) storePendingLogout(token);
  await attempt(clearCookies);
  clearCache();
  await attempt(AppDatabaseManager.close);
  isEnding = false;
  Toast.hide();
  if (forget) {
    const names = LoginDataCache.ownNames();
    storage.resetData();
    for (const name of names) await LoginDataCache.removeSaveLoginUser(name);
  } else storage.logout();
  storage.loginNotice = reason;
  storage.gotoLogin(navigation);
};
