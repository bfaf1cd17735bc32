import type { JsonReply, RequestOptions, RequestSlots } from '#/services/request';
import { isOfflineModal } from '../mode';
import { LocalDataFileLoader } from './LocalDataFileLoader';
import { loadSubDataMaping } from './rules';

export { keptValue, LocalDataFileLoader } from './LocalDataFileLoader';
export { loadSubDataMaping, MODULE_RECORDS } from './rules';

/** The stored reply to a request, or one made from the reply to another; fails when there is neither. */
export const requestSimple = async (path: string, options: RequestOptions): Promise<JsonReply<unknown>> => {
  try {
    return await LocalDataFileLoader.loadData(path, options);
  } catch (error) {
    const rule = loadSubDataMaping().find(({ reg }) => reg.test(path));
    const groups = rule?.reg.exec(path);
    if (!rule || !groups) throw error;
    const { checkToken } = options;
    return rule.loadData(groups, (stored) => LocalDataFileLoader.loadData(stored, { checkToken }));
  }
};

/** As `requestSimple`, but null when the request cannot be answered. */
export const requestJSON = (path: string, options: RequestOptions): Promise<JsonReply<unknown> | null> =>
  requestSimple(path, options).catch(() => null);

/** What the request pipeline asks the offline store; the start of the client hands it over. */
export const offlineAnswers: RequestSlots = {
  isOfflineModal,
  requestJSON,
  requestSimple,
  cacheCallback: LocalDataFileLoader.cacheCallback,
};
