import { isWebClient } from '#/platform/client';

/** Opens the files and transfers that the device keeps for the current project; the web edition keeps none. */
export const openProjectStores = async (): Promise<void> => {
  if (isWebClient()) return;
  const { OfflineManager2 } = await import('#/offline/fileTasks');
  await OfflineManager2.initManager();
};
