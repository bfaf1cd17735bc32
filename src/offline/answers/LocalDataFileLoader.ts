import { logError } from '#/core/log';
import { storage } from '#/core/session';
import { md5 } from '#/platform/crypto';
import type { JsonReply, RequestOptions } from '#/services/request';
import { LocalData, OfflineBasicData, OfflineFileData, OfflineFormData, OfflineTaskData } from '../fileStore';

/** A reply with the digest of the login that got it. */
interface Copy {
  value: JsonReply<unknown>;
  token: string;
}

const isCopy = (entry: object): entry is Copy => 'value' in entry && 'token' in entry;

const presentLogin = () => md5(storage.getLoginToken());

/** Requests with a body are told apart by it; the bare path stands for the path whatever is sent to it. */
const namesOf = (path: string, { body }: RequestOptions): string[] => (body ? [`${path}#${md5(body)}`, path] : [path]);

const stores = () => [OfflineBasicData(), OfflineFileData(), OfflineTaskData(), OfflineFormData(), LocalData()];

const storeFor = ({ isBasicData, isTaskData, isLocalData }: RequestOptions) => {
  if (isBasicData) return OfflineBasicData();
  if (isTaskData) return OfflineTaskData();
  return isLocalData ? LocalData() : undefined;
};

/** The stored replies of the current user and project. */
export const LocalDataFileLoader = {
  /** The first copy found; with `checkToken` only one that the present login got itself. */
  async loadData(path: string, options: RequestOptions = {}): Promise<JsonReply<unknown>> {
    for (const name of namesOf(path, options)) {
      for (const store of stores()) {
        const entry = await store.loadData<object | null>(name, null);
        if (!entry) continue;
        const copy = isCopy(entry) ? entry : { value: entry as JsonReply<unknown>, token: '' };
        if (!options.checkToken || copy.token === presentLogin()) return copy.value;
      }
    }
    throw new Error(`数据未离线: ${path}`);
  },

  /** Keeps a reply where the request's options say. An empty one does not replace the copy that is there. */
  cacheCallback(path: string, value: JsonReply<unknown>, options: RequestOptions): void {
    const store = storeFor(options);
    const [name] = namesOf(path, options);
    if (!store || !name || value.data === undefined || value.data === null) return;
    const copy: Copy = { value, token: presentLogin() };
    store.saveData(name, copy).catch((error) => logError('offline copy', error));
  },

  async cacheSize(): Promise<number> {
    const sizes = await Promise.all(stores().map((store) => store.cacheSize()));
    return sizes.reduce((total, size) => total + size, 0);
  },

  /** Removes what can be fetched again. The files of forms that wait to be sent stay. */
  async clearCache(): Promise<void> {
    for (const store of [OfflineBasicData(), OfflineFileData(), OfflineTaskData(), LocalData()])
      await store.clearCache();
  },
};
