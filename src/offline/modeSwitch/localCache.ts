import { LocalData } from '../dataFolders';
import { entryOf, keptValue } from '../storedReplies';

/** What web pages have stored on the device for the current project. */
export const readCacheData = async (key: string): Promise<unknown> =>
  keptValue(await LocalData().loadData<unknown>(key, undefined));

/** An empty value removes the key. */
export const writeCacheData = async (key: string, value?: unknown): Promise<object> => {
  const isEmpty = value === undefined || value === null || value === '';
  await (isEmpty ? LocalData().removeData(key) : LocalData().saveData(key, entryOf(value)));
  return {};
};
