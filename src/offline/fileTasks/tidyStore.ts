import { keepOutOfBackup } from '#/platform/storage/backup';
import { clearOldFiles } from '#/platform/storage/oldFiles';
import { picturesFolder } from '#/services/documents/keptPictures';
import { DirManager } from '../bimCache';
import { fetchedFolder, sharedFolder } from './store/OfflineFileStore';

/** What web modules had fetched before the client began serves nobody any more; what can be fetched again needs no backup. */
export const tidyStore = async (startedAt: number): Promise<void> => {
  await clearOldFiles(startedAt, fetchedFolder);
  for (const folder of [new DirManager().getRootPath(), sharedFolder, picturesFolder]) await keepOutOfBackup(folder);
};
