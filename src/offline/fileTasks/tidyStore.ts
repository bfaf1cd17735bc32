import { keepOutOfBackup } from '#/platform/storage/backup';
import { exists, readDir } from '#/platform/storage/files';
import { clearOldFiles } from '#/platform/storage/oldFiles';
import { picturesFolder } from '#/services/documents/keptPictures';
import { DirManager } from '../DirManager';
import { OfflineDataTypes, rootPath } from '../dataFolders';
import { fetchedFolder, projectFolder, sharedFolder } from './store/OfflineFileStore';

const { basicData, fileData, taskData, modelData, billData } = OfflineDataTypes;
const downloads = [basicData, fileData, taskData, modelData, billData].map(({ code }) => code as string);

const foldersIn = async (folder: string) =>
  (await exists(folder)) ? (await readDir(folder)).filter(({ isDirectory }) => isDirectory) : [];

/**
 * The folders of all users and projects that contain downloaded data, or packages that were unpacked for web modules.
 * Photos and forms are beside them and not included.
 */
const fetchedForProjects = async (): Promise<string[]> => {
  const found: string[] = [];
  for (const { path: place } of await foldersIn(rootPath)) {
    const folders = await foldersIn(place);
    const packages = await foldersIn(`${place}/${projectFolder}`);
    found.push(...[...folders.filter(({ name }) => downloads.includes(name)), ...packages].map(({ path }) => path));
  }
  return found;
};

/**
 * Removes files that web modules have downloaded before this start of the client. Leaves everything out of the backup
 * that can be downloaded again.
 */
export const tidyStore = async (startedAt: number): Promise<void> => {
  await clearOldFiles(startedAt, fetchedFolder);
  const shared = [new DirManager().getRootPath(), sharedFolder, picturesFolder];
  await keepOutOfBackup(async () => [...shared, ...(await fetchedForProjects())]);
};
