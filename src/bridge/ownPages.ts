import { localUrlToWebUrl } from '#/offline/fileTasks/store/LocalStaticServer';
import { sharedFolder } from '#/offline/fileTasks/store/OfflineFileStore';
import { unpackOwnPages } from '#/platform/ownPages';
import { StatisticsHelper } from './StatisticsHelper';

/** Phones contain copies of the client's own web pages and serve them to their web views. */
export const openOwnPages = async (): Promise<void> => {
  const folder = await unpackOwnPages(`${sharedFolder}/UserCommonStoreData/ownPages`);
  if (folder) StatisticsHelper.moveTo(await localUrlToWebUrl(folder));
};
