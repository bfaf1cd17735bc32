import { keepOutOfBackup } from '#/platform/storage/backup';
import { clearOldFiles } from '#/platform/storage/oldFiles';
import { DirManager } from '../bimCache';
import { fetchedFolder, sharedFolder } from './store/OfflineFileStore';

/** What web modules had fetched before the client began serves nobody any more; what can be fetched again needs no backup. */
export const tidyStore = async (startedAt: number): Promise<void> => {
  await clearOldFiles(startedAt, fetchedFolder);
  await keepOutOfBackup(new DirManager().getRootPath());
  await keepOutOfBackup(sharedFolder);
};
