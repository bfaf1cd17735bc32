import type { UploadSourceFile } from '#/transport/uploads';
import { type FileTask, projectQueues, storePickedFile } from '../projectQueues';
import { storeOrExplain } from './storeOrExplain';

/** What a form stores about a file that waits on the device. */
export interface OfflineFileInfo extends Pick<FileTask, 'id' | 'digest' | 'extension' | 'length' | 'name'> {
  createTime: number;
}

const saveFile = async (file: UploadSourceFile, folder?: string): Promise<{ data: OfflineFileInfo }> => {
  const queues = projectQueues(folder);
  await queues.loadForms();
  const task = await storeOrExplain(storePickedFile(file, queues.fileDataTask.owner));
  await storeOrExplain(queues.fileDataTask.addTask(task));
  const { id, ctime: createTime, digest, extension, length, name } = task;
  return { data: { createTime, digest, extension, id, length, name } };
};

/**
 * Copies a selected file into the offline store, to be uploaded with the form that names it. The form contains its `id`
 * in place of an object id, and the file can be found by it in the same way. `folder` is that of the form's user and
 * project, by default the current ones.
 */
export const saveCacheFilePfo = saveFile;

/** The same for files of the document store, which are sent in the same way. */
export const saveCacheFileKDoc = saveFile;
