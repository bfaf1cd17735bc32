import { BASE_URL } from '#/core/env';
import { takesLogin } from '#/core/hosts';
import { t } from '#/core/i18n';
import { storage } from '#/core/session';
import { withoutNulls } from '#/core/withoutNulls';
import type { HttpAnswer } from '#/platform/http';
import { buildRequestOptions } from './build';
import { fetchJSON, fetchRaw, withoutQuery } from './fetch';
import { type FileAnswer, fetchFile } from './fetchFile';
import { localIdsIn } from './localIds';
import { worksOffline } from './network/connection';
import { isConnected } from './network/connectivity';
import { type CacheCallback, isChange, isRead, type JsonReply, keepsCopy, type RequestOptions } from './options';
import { Renewals } from './Renewals';
import { isUnanswered, RequestError } from './RequestError';
import { noNetwork } from './silence';
import { tenantOf } from './tenantHeader';
import { storedAnswer } from './textAnswer';

export { handleRequestMethod } from './build';
export type { FileAnswer } from './fetchFile';
export type { Headers, JsonReply, RequestOptions, RequestTask } from './options';
export { RequestError, serverMessage } from './RequestError';

export const serverUrl = BASE_URL;

export interface CacheManager {
  getRequestDataFromCache(
    path: string,
    options: RequestOptions,
    base?: string,
  ): Promise<JsonReply<unknown> | undefined>;
  cacheRequestData(path: string, options: RequestOptions, base: string, reply: JsonReply<unknown>): void;
}

type StoredReply = (path: string, options: RequestOptions, base?: string) => Promise<JsonReply<unknown> | null>;

/** What the offline store answers. It stands above the pipeline, so the start of the client fills these in. */
export interface RequestSlots {
  requestJSON: StoredReply;
  requestSimple: StoredReply;
  /** Keeps what is asked for now with whoever asks, wherever he is when the reply comes. */
  keeper(options: RequestOptions): CacheCallback;
  /** Whether a POST to the path only asks, as a module says. */
  onlyAsks?(path: string): boolean;
  /** Adds to a list of the server what it has not heard of yet. */
  withOwn?(path: string, reply: JsonReply<unknown>): Promise<JsonReply<unknown>>;
  /** Stores the files that a form names although they are only on this device, and names them as the server does. */
  storeFiles?(text: string): Promise<string>;
  /** Asks for the ids of what a form answers without having seen it. */
  nameUnseen?(text: string): Promise<string>;
}

export const requestSlots: RequestSlots = {
  requestJSON: async () => null,
  requestSimple: async () => null,
  keeper: () => () => undefined,
};

const nothingCached: CacheManager = {
  getRequestDataFromCache: async () => undefined,
  cacheRequestData: () => undefined,
};
let cacheManager = nothingCached;

export const registerCacheManager = (manager: CacheManager): void => {
  cacheManager = manager;
};

/** `readSettings` reads these. Web modules that are handed a module's record see them as they were written. */
const settings = new Set(['extData', 'config']);

const methodOf = (options: RequestOptions) => options.method ?? 'GET';
const label = (path: string, options: RequestOptions) => `${methodOf(options)} ${withoutQuery(path)}`;
const secondaryBase = (base?: string): string => base ?? (storage.proxyServer || BASE_URL);

/** What only the server can do. */
const refuseOffline = (options: RequestOptions): void => {
  if (options.online && !isRead(options) && worksOffline()) throw noNetwork();
};

const mayHaveCopy = (path: string, options: RequestOptions): boolean =>
  isRead(options) || keepsCopy(options) || (options.method === 'POST' && Boolean(requestSlots.onlyAsks?.(path)));

/** A change that nobody sends must not look as if it had been answered. */
const refuseOfflineWrite = (path: string, options: RequestOptions): void => {
  if (mayHaveCopy(path, options)) return;
  throw new RequestError(t('当前处于离线模式，功能暂时无法使用'));
};

/** What a form names in words of this device the server gets in its own: files reach it first. */
const inServerWords = async (options: RequestOptions): Promise<RequestOptions> => {
  const { storeFiles, nameUnseen } = requestSlots;
  let { body } = options;
  if (body && localIdsIn(body).length && storeFiles) body = await storeFiles(body);
  if (body && nameUnseen) body = await nameUnseen(body);
  return body === options.body ? options : { ...options, body };
};

const answersOffline = (options: RequestOptions) => {
  const { forceFetch, projectId } = options;
  return !forceFetch && worksOffline(projectId ? { projectId, tenantId: tenantOf(options) } : undefined);
};

/** An answer to an earlier login says nothing about the present one, and belongs to another user. */
const isPresentLogin = (options: RequestOptions): boolean => {
  const sent = options.headers?.Authorization;
  return !sent || sent === `Bearer ${storage.getLoginToken()}`;
};

/** Opens the login page when the login is gone; every other failure goes on to the caller. */
const handleRequestFailure = (error: unknown, options: RequestOptions, path: string, server: string): undefined => {
  const expired = Boolean(options.useCache) && storage.checkLoginTokenExp();
  // What other servers think of the login is no reason to end it. Of several requests that are refused together, the
  // first one has ended it already.
  const isOwn = takesLogin(server + path) && (isPresentLogin(options) || !storage.isLogin());
  const refused = error instanceof RequestError && error.needLogin && !options.silent && isOwn;
  if (!expired && !refused) throw error;
  console.error(`need login, ${label(path, options)}  ${error instanceof Error ? error.message : ''}`);
  storage.loginExpired();
};

const inBackground = (request: Promise<unknown>): void => {
  request.catch((error) => console.log('req error', error instanceof Error ? error.message : error));
};

/** What the user has changed on the server. */
const changes = new Renewals();

/** From now on the device's copies of what lies below answer only until the server has done so, and where it does not. */
export const distrustCopies = (path: string): void => changes.begin(path);

/** Sends the request and offers the reply to the stores. */
const fetchAndKeep = async (path: string, built: RequestOptions, server: string): Promise<JsonReply<unknown>> => {
  const noteAnswer = changes.ask();
  const reply = await fetchJSON(path, built, server);
  if (isPresentLogin(built)) {
    if (built.isBasicData) noteAnswer(path);
    built.cacheCallback?.(path, reply, built, server);
    cacheManager.cacheRequestData(path, built, server, reply);
  }
  return reply;
};

const networkRequestJSON = async (
  path: string,
  options: RequestOptions,
  base: string | undefined,
  keep: CacheCallback,
): Promise<JsonReply<unknown> | undefined> => {
  if (answersOffline(options)) {
    refuseOfflineWrite(path, options);
    return (await requestSlots.requestJSON(path, options, base)) ?? undefined;
  }
  if (!isConnected() && !options.isIot) {
    console.warn(`暂无网络: req: ${withoutQuery(path)}, ${base ?? ''}`);
    throw noNetwork();
  }
  const server = base ?? BASE_URL;
  const built = buildRequestOptions(await inServerWords(options), path, server, keep);
  let reply: JsonReply<unknown>;
  try {
    reply = await fetchAndKeep(path, built, server);
  } catch (error) {
    return handleRequestFailure(error, built, path, server);
  }
  const isForPage = isRead(options) && !options.forceFetch && !options.asSent && server === BASE_URL;
  return (isForPage && (await requestSlots.withOwn?.(path, reply))) || reply;
};

const storedReply = async (path: string, options: RequestOptions, base?: string) => {
  if (options.forceFetch) return undefined;
  const cached = await cacheManager.getRequestDataFromCache(path, options, base);
  if (cached) return cached;
  const copy = options.useCache && !changes.isDue(path) ? await requestSlots.requestJSON(path, options, base) : null;
  // Where there was nothing the user may have added something since, on another device.
  if (!copy || (Array.isArray(copy.data) && !copy.data.length)) return undefined;
  console.log('cache data', withoutQuery(path));
  return copy;
};

/** Where nobody answers the device does, as it would in offline mode. What it has no copy of has failed. */
const copyInstead = async (error: unknown, path: string, options: RequestOptions, base?: string) => {
  const mayAnswer = mayHaveCopy(path, options) && !options.forceFetch && isUnanswered(error);
  const copy = mayAnswer && (await requestSlots.requestJSON(path, options, base));
  if (!copy) throw error;
  console.log('no network, cache data', withoutQuery(path));
  return copy;
};

/**
 * The decoded reply of the server, or a stored one that is refreshed meanwhile. Resolves to nothing when there is no
 * reply: the login page has opened, or the offline store has no copy.
 */
export const requestJSON = async <T = unknown>(
  path: string,
  options: RequestOptions,
  base?: string,
): Promise<JsonReply<T> | undefined> => {
  refuseOffline(options);
  const read = (reply: JsonReply<unknown>) =>
    ({ data: options.asSent ? reply.data : withoutNulls(reply.data, settings) }) as JsonReply<T>;
  const keep = requestSlots.keeper(options);
  const ask = () => networkRequestJSON(path, options, base, keep);
  const stored = await storedReply(path, options, base);
  if (stored) {
    inBackground(ask());
    return read(stored);
  }
  const start = Date.now();
  const reply = await ask().catch((error) => copyInstead(error, path, options, base));
  console.log(`net request ${label(path, options)} time = ${Date.now() - start}`);
  // No change may count as made.
  if (!reply && isChange(options) && !options.asSent) throw new RequestError(t('登录已失效，请重新登录'));
  return reply && read(reply);
};

/** What the server said. No reply at all, as after the end of a login, is a failure and no empty answer. */
export function requireData<T>(reply: JsonReply<T> | null | undefined): T {
  if (!reply) throw new RequestError(t('加载失败'));
  return reply.data;
}

/** The records that a reply lists. Servers say nothing, or null, where there are none. */
export function requireList<T>(reply: JsonReply<T[] | undefined> | null | undefined): T[] {
  const list = requireData(reply) ?? [];
  if (!Array.isArray(list)) throw new RequestError(t('服务器返回的数据无法读取'));
  return list;
}

/** The raw answer, whatever its form; nothing when the login page has opened. */
export const requestSimple = async (
  path: string,
  options: RequestOptions,
  base?: string,
): Promise<HttpAnswer | undefined> => {
  if (answersOffline(options)) {
    refuseOfflineWrite(path, options);
    const copy = await requestSlots.requestSimple(path, options, base);
    return copy ? storedAnswer(copy) : undefined;
  }
  const server = secondaryBase(base);
  const built = buildRequestOptions(await inServerWords(options), path, server, requestSlots.keeper(options));
  if (options.useCache && !options.forceFetch) {
    const copy = await requestSlots.requestSimple(path, options, base).catch(() => null);
    if (copy) {
      inBackground(fetchAndKeep(path, built, server));
      console.log('cache data', withoutQuery(path));
      return storedAnswer(copy);
    }
  }
  return fetchRaw(path, built, server).catch(async (error) => {
    const copy = await copyInstead(error, path, options, base).catch(() => undefined);
    return copy ? storedAnswer(copy) : handleRequestFailure(error, built, path, server);
  });
};

/** Form and page calls of the login. */
export const requestHTML = async (
  path: string,
  options: RequestOptions,
  base?: string,
): Promise<HttpAnswer | undefined> => {
  const server = secondaryBase(base);
  const built = buildRequestOptions(options, path, server, requestSlots.keeper(options));
  return fetchRaw(path, built, server).catch((error) => handleRequestFailure(error, built, path, server));
};

/** Downloads into a file, which appears only when it is complete. */
export const requestFile = async (
  path: string,
  options: RequestOptions,
  base: string | undefined,
  localPath: string,
): Promise<FileAnswer> => {
  const server = secondaryBase(base);
  const built = buildRequestOptions(options, path, server, requestSlots.keeper(options));
  try {
    return await fetchFile(path, built, server, localPath);
  } catch (error) {
    handleRequestFailure(error, built, path, server);
    throw error;
  }
};

/** A foreign address: the options are sent as given, without any header of the client. */
export const requestUrl = async (
  path: string,
  options: RequestOptions,
  base?: string,
): Promise<HttpAnswer | undefined> => {
  const server = secondaryBase(base);
  return fetchRaw(path, options, server).catch((error) => handleRequestFailure(error, options, path, server));
};
