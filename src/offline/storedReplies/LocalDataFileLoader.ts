import { BASE_URL } from '#/core/env';
import { t } from '#/core/i18n';
import { logError } from '#/core/log';
import { storage } from '#/core/session';
import { md5 } from '#/platform/crypto';
import { mediaAddress } from '#/platform/media/mediaAddress';
import { type CacheCallback, hasContent, methodOf, storeOf } from '#/transport/options';
import { isRefusal } from '#/transport/receipt';
import type { JsonReply, RequestOptions } from '#/transport/request';
import { tenantOf } from '#/transport/tenantHeader';
import {
  LocalData,
  OfflineBasicData,
  OfflineBillData,
  type OfflineData,
  OfflineFileData,
  OfflineFormData,
  OfflineModelData,
  OfflineTaskData,
  userFolder,
} from '../dataFolders';

/** A reply with a digest of the login that received it. */
interface Copy {
  value: JsonReply<unknown>;
  token: string;
}

const isCopy = (entry: unknown): entry is Copy => {
  const { value, token }: Partial<Copy> = Object(entry);
  return value !== undefined && /^([\da-f]{32})?$/.test(String(token));
};

/** The stored value: a reply without its digest, or the value of a web module unchanged. */
export const keptValue = (entry: unknown): unknown => (isCopy(entry) ? entry.value : entry);

/** The entry for a value of a web module. If the value looks like a copy of a reply, `keptValue` still returns all of it. */
export const entryOf = (value: unknown): unknown => (isCopy(value) ? { value, token: '' } : value);

const presentLogin = () => md5(storage.getLoginToken());

/**
 * The names under which the copy of a request can be found. The body has a name of its own, and the bare path matches
 * any body.
 */
const namesOf = (path: string, { body, keptAs }: RequestOptions): string[] => [
  ...(keptAs ? [keptAs] : []),
  ...(body ? [`${path}#${md5(body)}`] : []),
  path,
];

/** Basic data and to-dos, including the files of the to-dos. */
const downloads = (owner?: string) => [OfflineBasicData(owner), OfflineFileData(owner), OfflineTaskData(owner)];
const stores = (owner?: string) => [
  OfflineModelData(owner),
  ...downloads(owner),
  ...[OfflineBillData, OfflineFormData, LocalData].map((storeOf) => storeOf(owner)),
];

/** The folder with the copies for a request. Undefined if the request is for another tenant and names no project. */
const ownerOf = (options: RequestOptions): string | undefined => {
  const tenant = tenantOf(options);
  if (options.projectId) return userFolder(options.projectId, tenant);
  return tenant === storage.getTenantId() ? userFolder() : undefined;
};

const sizeOf = async (some: OfflineData[]): Promise<number> =>
  (await Promise.all(some.map((store) => store.cacheSize()))).reduce((total, size) => total + size, 0);

const isEmpty = ({ data }: JsonReply<unknown>) => data === undefined || data === null;

/** Replies are stored as web modules need them, so refusals are among them. They say no more than an empty reply. */
const hasData = (reply: JsonReply<unknown>) => hasContent(reply) && !isRefusal(reply.data);

/** Systems may move the client's folder, so the address of a file on the device is determined each time. */
const withPresentAddress = async (reply: JsonReply<unknown>): Promise<JsonReply<unknown>> => {
  const { data: address } = (reply.data ?? {}) as { data?: unknown };
  if (typeof address !== 'string' || !address.startsWith('file://')) return reply;
  return { data: { data: await mediaAddress(address) } };
};

const storesByName = { basic: OfflineBasicData, task: OfflineTaskData, local: LocalData };

/**
 * Finds a downloaded copy that a new reply has to replace. Otherwise the copy would be older than what the user has
 * seen.
 */
const findCopy = async (name: string, owner: string): Promise<OfflineData | undefined> => {
  for (const store of [OfflineModelData(owner), OfflineBasicData(owner)]) if (await store.has(name)) return store;
};

/** The stored replies of the current user, for the current project or the one that a request names. */
export const LocalDataFileLoader = {
  /**
   * Returns the first copy and the time when it was written. With `checkToken`, only a copy that the current login has
   * received.
   */
  async loadCopy(path: string, options: RequestOptions = {}) {
    const owner = ownerOf(options);
    for (const name of owner ? namesOf(path, options) : []) {
      for (const store of stores(owner)) {
        const entry = await store.loadData<object | null>(name, null);
        if (!entry) continue;
        const copy = isCopy(entry) ? entry : { value: entry as JsonReply<unknown>, token: '' };
        if (options.checkToken && copy.token !== presentLogin()) continue;
        return { reply: await withPresentAddress(copy.value), time: () => store.timeOf(name) };
      }
    }
    return undefined;
  },

  async loadData(path: string, options: RequestOptions = {}): Promise<JsonReply<unknown>> {
    const copy = await LocalDataFileLoader.loadCopy(path, options);
    if (!copy) throw new Error(t('数据未离线: {{path}}', { path }));
    return copy.reply;
  },

  /**
   * Stores a reply. An empty one fails if it would replace a copy with content. It is stored if there is no copy yet,
   * or only an empty one.
   */
  async keep(store: OfflineData, name: string, value: JsonReply<unknown>): Promise<void> {
    const known = hasData(value) ? null : await store.loadData<object | null>(name, null);
    if (known && hasData(keptValue(known) as JsonReply<unknown>)) throw new Error(t('服务器没有返回数据'));
    const copy: Copy = { value, token: presentLogin() };
    await store.saveData(name, copy);
  },

  /**
   * Stores replies for the current user. A reply replaces an earlier copy. Without one, its options determine the
   * store.
   */
  replyKeeper(asked: RequestOptions = {}): CacheCallback {
    const owner = ownerOf(asked);
    const tenant = tenantOf(asked);
    if (!owner) return () => undefined;
    const keep = async (name: string, value: JsonReply<unknown>, options: RequestOptions, server: string) => {
      const mayBeThere = methodOf(options) === 'GET' && server === BASE_URL;
      const wanted = storeOf(options);
      const store = (mayBeThere && (await findCopy(name, owner))) || (wanted && storesByName[wanted](owner));
      if (store) await LocalDataFileLoader.keep(store, name, value);
    };
    return (path, value, options, server) => {
      const [name] = namesOf(path, options);
      if (!name || isEmpty(value) || tenantOf(options) !== tenant) return;
      keep(name, value, options, server).catch((error) => logError('offline copy', error));
    };
  },

  cacheSize: () => sizeOf(stores()),

  /** The size of everything that was downloaded for offline use. */
  downloadSize: () => sizeOf([...downloads(), OfflineBillData()]),

  /** Removes everything that was downloaded for offline use, except bills, which have a store of their own. */
  async clearDownloads(owner?: string): Promise<void> {
    for (const store of downloads(owner)) await store.clearCache();
  },
};
