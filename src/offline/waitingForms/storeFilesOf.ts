import { projectQueues, storeLocalFiles } from '../projectQueues';

/** For a form that was begun offline and is sent by its page. Its files are uploaded first. */
export const storeFilesOf = async (text: string): Promise<string> => {
  const queues = projectQueues();
  await queues.loadForms();
  return storeLocalFiles(text, queues.fileDataTask);
};
