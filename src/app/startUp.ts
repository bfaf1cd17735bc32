// Provides stored replies for the first pages of a session.
import '#/transport/responseCache';
import { EditionConfig } from '#/core/edition';
import { BASE_CONFIG, BASE_URL } from '#/core/env';
import { t } from '#/core/i18n';
import { logError } from '#/core/log';
import { loadStorageData, storage } from '#/core/session';
import { AppTheme } from '#/core/theme';
import { isWebClient, platformName } from '#/platform/client';
import { configureReachability, onChange } from '#/platform/network';
import { type AppStateName, onAppState, onScreenshot } from '#/platform/shell';
import { lockPortrait, unlock } from '#/platform/window/orientation';
import { loadSharedBundle } from '#/platform/window/sharedBundle';
import {
  eventsAppUnUseProject,
  eventsAppUnUseProjectAll,
  eventsAppUseProject,
  eventsAppUseProjectAll,
} from '#/services/events';
import { sendPendingLogouts } from '#/services/session/pendingLogouts';
import { Toast } from '#/widgets/overlay/Toast';
import { preloadPage } from './preloadNextPages';
import { testSSO } from './signOn';
import { chooseStart } from './stack/startRule';

const UPDATE_CHECK_DELAY = 2000;
/** For work that the user does not wait for. */
const TIDY_DELAY = 10_000;

export const holdOrientation = () => (EditionConfig.isPortraitMode() ? lockPortrait() : unlock());

const offerUpdate = async () => (await import('#/shell/update/trialBuild')).offerTrialBuild();

const tidyUp = async (startedAt: number) => {
  try {
    await loadSharedBundle();
    await (await import('#/platform/storage/oldFiles')).clearLeftovers();
    await (await import('#/offline/fileTasks/tidyStore')).tidyStore(startedAt);
  } catch (error) {
    console.log('Old files stay', String(error));
  }
};

/**
 * Restores the session, and signs on if the launch requests it. Rejects with the text for the error page. If the
 * session cannot be read, it starts empty and the user logs in again.
 */
export async function startUp(): Promise<void> {
  configureReachability(BASE_URL);
  setTimeout(tidyUp, TIDY_DELAY, Date.now());
  try {
    await loadStorageData();
  } catch (error) {
    logError('loadStorageData', error);
    return;
  }
  storage.resetOnOffLineShow(true);
  void sendPendingLogouts();
  if (storage.isLogin()) AppTheme.syncTheme();
  // A new user has to type the password first.
  const code = storage.isLogin() ? preloadPage(chooseStart().page) : undefined;
  if (BASE_CONFIG.ENABLE_CHECK_UPDATE) {
    setTimeout(() => offerUpdate().catch((error: unknown) => logError('update check', error)), UPDATE_CHECK_DELAY);
  }
  if (await testSSO()) {
    storage.saveSsoMode();
    AppTheme.syncTheme();
  }
  await code;
}

const realProject = () => {
  const projectId = storage.loadProject();
  return Number(projectId) > 0 ? projectId : undefined;
};

/** Reports to the usage statistics whether the client is in use. */
function reportUse(inUse: boolean) {
  const projectId = realProject();
  const enterprise = storage.isEnterprisePortal();
  if (!enterprise && !projectId) return;
  if (inUse) eventsAppUseProjectAll();
  else eventsAppUnUseProjectAll();
  if (enterprise || !projectId) return;
  if (inUse) eventsAppUseProject({ projectId });
  else eventsAppUnUseProject({ projectId });
}

const onStateChange = (state: AppStateName) => {
  if (storage.isLogin()) reportUse(state === 'active');
};

/** Starts the listeners that run as long as the client. Returns a function that stops them. */
export function watchClient(): () => void {
  const ends = [
    onAppState(onStateChange),
    onChange(({ isInternetReachable }) => {
      if (isInternetReachable) void sendPendingLogouts();
    }),
  ];
  if (EditionConfig.isScreenshotDetection() && platformName === 'ios' && !isWebClient()) {
    ends.push(onScreenshot(() => Toast.info(t('发生截屏操作'), 1)));
  }
  return () => {
    for (const end of ends) end();
    if (storage.isLogin()) reportUse(true);
  };
}
