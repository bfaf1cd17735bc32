import { logError } from '#/core/log';
import { isWebClient } from '#/platform/client';
import { AuthorityUtil } from '#/rights/AuthorityUtil';

/** Opens the files and transfers that the device keeps for the current project; the web edition keeps none. */
export const openProjectStores = async (): Promise<void> => {
  if (isWebClient()) return;
  const [{ OfflineManager2 }, { OfflineModeSwitch }] = await Promise.all([
    import('#/offline/fileTasks'),
    import('#/offline/modeSwitch'),
  ]);
  // Nobody has to wait until the server has said whether there is anything to remind the user of.
  OfflineModeSwitch.init(AuthorityUtil).catch((error) => logError('offline forms', error));
  await OfflineManager2.initManager();
};
