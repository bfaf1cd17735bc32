import { LocalDataFileLoader } from '#/offline/answers';
import { OfflineData, OfflineDataTypes } from '#/offline/fileStore';
import { clearCacheAll } from '#/services/responseCache';

const MEGABYTE = 1024 * 1024;

/** How much the device keeps of the project, cut to two digits: "12.34M"; empty for nothing. */
export const localDataSize = async (): Promise<string> => {
  const size = Math.floor(((await LocalDataFileLoader.cacheSize()) / MEGABYTE) * 100) / 100;
  return size > 0 ? `${size}M` : '';
};

/** Removes what the server can send again. Forms that wait to be sent stay. */
export const clearLocalData = async (): Promise<void> => {
  await LocalDataFileLoader.clearCache();
  await clearCacheAll();
};

/** Forms of the project that the server does not have yet. */
export const countUnsentForms = async (): Promise<number> => {
  const queue = new OfflineData(OfflineDataTypes.taskQuene);
  const forms = await queue.loadData<{ taskItemState?: { code?: string } }[]>('formDataTask', []);
  return forms.filter(({ taskItemState }) => taskItemState?.code !== 'finished').length;
};
