import { projectQueues, storeLocalFiles } from '../projectQueues';

/** For a form that was begun without a network and is sent by its page: its files reach the server before it. */
export const storeFilesOf = async (text: string): Promise<string> => {
  const queues = projectQueues();
  await queues.loadForms();
  return storeLocalFiles(text, queues.fileDataTask);
};
