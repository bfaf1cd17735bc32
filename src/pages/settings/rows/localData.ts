import { clearCache } from '#/offline/clearCache';
import { DirManager } from '#/offline/DirManager';
import { clearDownloaded, downloadedSize } from '#/offline/documentTransfers';
import { modelsSize } from '#/offline/models';
import { LocalDataFileLoader } from '#/offline/storedReplies';
import { clearCacheAll } from '#/transport/responseCache';

const MEGABYTE = 1024 * 1024;

/** The size of the project's data on the device, cut to two digits: "12.34M". Empty if there is none. */
export const localDataSize = async (): Promise<string> => {
  const sizes = [LocalDataFileLoader.cacheSize(), modelsSize(), new DirManager().videosSize(), downloadedSize()];
  const bytes = (await Promise.all(sizes)).reduce((total, one) => total + one, 0);
  const size = Math.floor((bytes / MEGABYTE) * 100) / 100;
  return size > 0 ? `${size}M` : '';
};

/** Removes data that can be downloaded again. Unsent forms stay. */
export const clearLocalData = async (): Promise<void> => {
  await Promise.all([clearCache(), clearDownloaded(), clearCacheAll()]);
};
