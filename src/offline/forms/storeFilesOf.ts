import { projectQueues, storeLocalFiles } from '../projectQueues';

/**
 * For a form that was begun without a network and is sent by its page: its files reach the server before it. They lie in
 * the `folder` of the project in which they were taken.
 */
export const storeFilesOf = async (text: string, folder?: string): Promise<string> => {
  const queues = projectQueues(folder);
  await queues.loadForms();
  return storeLocalFiles(text, queues.fileDataTask);
};
