import { BASE_URL } from '#/core/env';
import { receivesLogin } from '#/core/hosts';
import { t } from '#/core/i18n';
import { storage } from '#/core/session';
import { withoutNulls } from '#/core/withoutNulls';
import type { HttpAnswer } from '#/platform/http';
import { buildRequestOptions, COOKIE_TOKEN } from './build';
import { noNetworkError } from './deadLine';
import { fetchJSON, fetchRaw, withoutQuery } from './fetch';
import { type FileAnswer, fetchFile } from './fetchFile';
import { localIdsIn, unseenPrefix } from './localIds';
import { worksOffline } from './network/connection';
import { isConnected } from './network/connectivity';
import {
  type CacheCallback,
  hasContent,
  headerOf,
  isChange,
  isRead,
  type JsonReply,
  keepsCopy,
  methodOf,
  type OuterOptions,
  type RequestOptions,
  storeOf,
  wantsCopyFirst,
} from './options';
import { presentUser } from './presentUser';
import { isUnanswered, LoginChanged, RequestError } from './RequestError';
import { StaleMarks } from './StaleMarks';
import { tenantOf } from './tenantHeader';
import { storedAnswer } from './textAnswer';

export { handleRequestMethod } from './build';
export type { FileAnswer } from './fetchFile';
export type { Headers, JsonReply, OuterOptions, RequestOptions, RequestTask } from './options';
export { RequestError, serverMessage } from './RequestError';

export const serverUrl = BASE_URL;

export interface CacheManager {
  getRequestDataFromCache(
    path: string,
    options: RequestOptions,
    base?: string,
  ): Promise<JsonReply<unknown> | undefined>;
  /** Call this before a request, and the result with its reply. */
  startRequest(): (path: string, options: RequestOptions, base: string, reply: JsonReply<unknown>) => void;
}

type StoredReply = (path: string, options: RequestOptions, base?: string) => Promise<JsonReply<unknown> | null>;

/** Functions of the offline store and of features. They are in higher layers, so the client sets them at start-up. */
export interface RequestSlots {
  requestJSON: StoredReply;
  requestSimple: StoredReply;
  /** Returns a callback that stores the reply for the present user and tenant, even if they change before it arrives. */
  replyKeeper(options: RequestOptions): CacheCallback;
  /** Whether a POST to the path only reads, according to a module. */
  isReadingPost?(path: string): boolean;
  /** Adds records that still wait to be sent to a list from the server. */
  withWaitingRecords?(path: string, reply: JsonReply<unknown>): Promise<JsonReply<unknown>>;
  /** Uploads the files in a form that are only on this device, and replaces their ids by those of the server. */
  storeFiles?(text: string): Promise<string>;
  /** Replaces references to steps that the device does not have by the server's ids. */
  insertStepIds?(text: string): Promise<string>;
}

export const requestSlots: RequestSlots = {
  requestJSON: async () => null,
  requestSimple: async () => null,
  replyKeeper: () => () => undefined,
};

const nothingCached: CacheManager = {
  getRequestDataFromCache: async () => undefined,
  startRequest: () => () => undefined,
};
let cacheManager = nothingCached;

export const registerCacheManager = (manager: CacheManager): void => {
  cacheManager = manager;
};

/** `readSettings` removes their null values later. Web modules receive the records with them. */
const settings = new Set(['extData', 'config']);

const label = (path: string, options: RequestOptions) => `${methodOf(options)} ${withoutQuery(path)}`;
const secondaryBase = (base?: string): string => base ?? (storage.proxyServer || BASE_URL);

/**
 * Web modules and settings on the server may name a whole address instead of a path. The client's own server is taken
 * out of it, because copies are found by the path.
 */
const targetOf = (path: string, base?: string): [path: string, base?: string] => {
  const address = (base ?? '') + path;
  if (address.startsWith(`${BASE_URL}/`)) return [address.slice(BASE_URL.length), BASE_URL];
  return [path, /^https?:/i.test(path) ? '' : base];
};

const mayHaveCopy = (path: string, options: RequestOptions): boolean =>
  isRead(options) ||
  keepsCopy(options) ||
  (methodOf(options) === 'POST' && Boolean(requestSlots.isReadingPost?.(path)));

/** In offline mode a change is not sent, so it must not look successful. */
const refuseOfflineWrite = (path: string, options: RequestOptions): void => {
  if (mayHaveCopy(path, options)) return;
  if (!isConnected()) throw noNetworkError();
  throw Object.assign(new RequestError(t('当前处于离线模式，功能暂时无法使用')), { OffNetWork: true });
};

/** Replaces ids that only this device knows by those of the server. Files are uploaded first. */
const withServerIds = async (options: RequestOptions): Promise<RequestOptions> => {
  const { storeFiles, insertStepIds } = requestSlots;
  let { body } = options;
  if (body && localIdsIn(body).length && storeFiles) body = await storeFiles(body);
  if (body?.includes(unseenPrefix) && insertStepIds) body = await insertStepIds(body);
  return body === options.body ? options : { ...options, body };
};

const answersOffline = (options: RequestOptions) => {
  const { forceFetch, projectId } = options;
  return !forceFetch && worksOffline(projectId ? { projectId, tenantId: tenantOf(options) } : undefined);
};

/** The login with which the request was sent, if any. */
const sentLogin = (options: RequestOptions): string | undefined =>
  headerOf(options, 'Authorization')?.replace(/^Bearer /, '') ??
  headerOf(options, 'x-token-id') ??
  (options.credentials === 'include' ? COOKIE_TOKEN : undefined);

/** A reply to a request of an earlier login may belong to another user, so it is not stored. */
const isForPresentUser = (options: OuterOptions): boolean => {
  const sent = sentLogin(options);
  return sent ? sent === storage.getLoginToken() : !options.keepOptions;
};

/** Opens the login page if the login has expired. All other errors are thrown again. */
const handleRequestFailure = (error: unknown, options: RequestOptions, path: string, server: string): undefined => {
  const expired = wantsCopyFirst(options) && storage.checkLoginTokenExp();
  // A refusal by another server, or of another login, does not end the present one. If several requests are refused
  // together, the first one has already ended it.
  const isOwn = receivesLogin(server + path) && (sentLogin(options) === storage.getLoginToken() || !storage.isLogin());
  const refused = error instanceof RequestError && error.needLogin && !options.silent && isOwn;
  if (!expired && !refused) throw error;
  console.error(`need login, ${label(path, options)}  ${error instanceof Error ? error.message : ''}`);
  storage.loginExpired();
  // The login page tells the user why nothing was loaded.
  void storage.endLateWork();
};

const inBackground = (request: Promise<unknown>): void => {
  request.catch((error) => console.log('req error', error instanceof Error ? error.message : error));
};

/** Completes the options of a request just before it is sent. */
type Build = (options: RequestOptions, path: string, server: string) => Promise<RequestOptions>;

/**
 * If the user has logged out since the request began, or another one has logged in, a read ends in silence: it rejects,
 * so that locks are released and background work tries again later, but no message about it is shown. A change always
 * reports whether the server has made it, but the next user sees nothing of it either. A request without a login, or
 * with one of its own, belongs to no user.
 */
const endWithLogin = async <T>(options: OuterOptions, request: (build: Build) => Promise<T>): Promise<T> => {
  const user = presentUser();
  const tenant = storage.getTenantId();
  const isOfUser = storage.getUserId() !== '0' && !options.keepOptions && !headerOf(options, 'Authorization');
  const check = () => {
    if (!isOfUser || user.isPresent()) return;
    if (isChange(options)) void storage.endLateWork();
    else user.check();
  };
  const build: Build = async (given, path, server) => {
    const ready = await withServerIds(given);
    // Looking for a copy and uploading files take time. The next user must not send the request with his login.
    if (isOfUser && !user.isPresent()) throw new LoginChanged();
    return buildRequestOptions(ready, path, server, tenant);
  };
  try {
    const reply = await request(build);
    // Without a reply, the login page has opened.
    if (reply) check();
    return reply;
  } catch (error) {
    check();
    throw error;
  }
};

/** Data that the user has changed on the server. */
const staleCopies = new StaleMarks();

/** Marks the device's copies below this path as outdated: the server is asked first, until it has replied. */
export const markCopiesStale = (path: string): void => staleCopies.mark(path);

/** Sends the request and passes the reply to the stores. */
const fetchAndStore = async (
  path: string,
  built: OuterOptions,
  server: string,
  keep: CacheCallback,
): Promise<JsonReply<unknown>> => {
  const noteAnswer = staleCopies.startRequest();
  const cache = cacheManager.startRequest();
  const reply = await fetchJSON(path, built, server);
  if (isForPresentUser(built)) {
    if (storeOf(built) === 'basic') noteAnswer(path);
    if (!built.keepOptions) keep(path, reply, built, server);
    cache(path, built, server, reply);
  }
  return reply;
};

const networkRequestJSON = async (
  path: string,
  options: RequestOptions,
  base: string | undefined,
  keep: CacheCallback,
  build: Build,
): Promise<JsonReply<unknown> | undefined> => {
  if (answersOffline(options)) {
    refuseOfflineWrite(path, options);
    return (await requestSlots.requestJSON(path, options, base)) ?? undefined;
  }
  if (!isConnected() && !options.isIot) {
    console.warn(`暂无网络: req: ${withoutQuery(path)}, ${base ?? ''}`);
    throw noNetworkError();
  }
  const server = base ?? BASE_URL;
  const built = await build(options, path, server);
  let reply: JsonReply<unknown>;
  try {
    reply = await fetchAndStore(path, built, server, keep);
  } catch (error) {
    return handleRequestFailure(error, built, path, server);
  }
  const isForPage = isRead(options) && !options.forceFetch && !options.asSent && server === BASE_URL;
  return (isForPage && (await requestSlots.withWaitingRecords?.(path, reply))) || reply;
};

const storedReply = async (path: string, options: RequestOptions, base?: string) => {
  if (options.forceFetch) return undefined;
  const cached = await cacheManager.getRequestDataFromCache(path, options, base);
  if (cached && hasContent(cached)) return cached;
  // An empty reply is only cached for want of a better one. It may come from a broken gateway.
  const needsCopy = cached || (wantsCopyFirst(options) && !staleCopies.isStale(path));
  const copy = needsCopy ? await requestSlots.requestJSON(path, options, base) : null;
  // An empty list may be outdated, because the user may have added records on another device.
  if (!copy || (Array.isArray(copy.data) && !copy.data.length)) return cached;
  console.log('cache data', withoutQuery(path));
  return copy;
};

/** If the server does not respond, returns the stored copy, as in offline mode. Without a copy, the error is thrown. */
const copyInstead = async (error: unknown, path: string, options: RequestOptions, base?: string) => {
  const mayAnswer = mayHaveCopy(path, options) && !options.forceFetch && isUnanswered(error);
  const copy = mayAnswer && (await requestSlots.requestJSON(path, options, base));
  if (!copy) throw error;
  console.log('no network, cache data', withoutQuery(path));
  return copy;
};

const answerJSON = async <T>(
  address: string,
  given: RequestOptions,
  givenBase: string | undefined,
  build: Build,
): Promise<JsonReply<T> | undefined> => {
  const [path, base] = targetOf(address, givenBase);
  // Cached replies are found by the method, too. Web modules get them only if they write GET.
  const options: RequestOptions = { method: 'GET', ...given };
  const read = (reply: JsonReply<unknown>) =>
    ({ data: options.asSent ? reply.data : withoutNulls(reply.data, settings) }) as JsonReply<T>;
  const keep = requestSlots.replyKeeper(options);
  const ask = () => networkRequestJSON(path, options, base, keep, build);
  const stored = await storedReply(path, options, base);
  if (stored) {
    inBackground(ask());
    return read(stored);
  }
  const start = Date.now();
  const reply = await ask().catch((error) => copyInstead(error, path, options, base));
  console.log(`net request ${label(path, options)} time = ${Date.now() - start}`);
  // Without a reply, a change must not count as made.
  if (!reply && isChange(options) && !options.asSent) throw new RequestError(t('登录已失效，请重新登录'));
  return reply && read(reply);
};

/**
 * Returns the decoded reply, or a stored one that is refreshed in the background. Returns nothing if the login page has
 * opened or the offline store has no copy.
 */
export const requestJSON = <T = unknown>(
  address: string,
  options: RequestOptions = {},
  base?: string,
): Promise<JsonReply<T> | undefined> => endWithLogin(options, (build) => answerJSON<T>(address, options, base, build));

/** Returns the data of a reply. Throws without a reply, for example after the login has expired. */
export function requireData<T>(reply: JsonReply<T> | null | undefined): T {
  if (!reply) throw new RequestError(t('加载失败'));
  return reply.data;
}

/** Returns the list in a reply. Servers send nothing or null if it is empty. */
export function requireList<T>(reply: JsonReply<T[] | undefined> | null | undefined): T[] {
  const list = requireData(reply) ?? [];
  if (!Array.isArray(list)) throw new RequestError(t('服务器返回的数据无法读取'));
  return list;
}

const answerSimple = async (
  address: string,
  options: RequestOptions,
  givenBase: string | undefined,
  build: Build,
): Promise<HttpAnswer | undefined> => {
  const [path, base] = targetOf(address, givenBase);
  if (answersOffline(options)) {
    refuseOfflineWrite(path, options);
    const copy = await requestSlots.requestSimple(path, options, base);
    return copy ? storedAnswer(copy) : undefined;
  }
  const server = secondaryBase(base);
  const keep = requestSlots.replyKeeper(options);
  const built = await build(options, path, server);
  if (wantsCopyFirst(options) && !options.forceFetch) {
    const copy = await requestSlots.requestSimple(path, options, base).catch(() => null);
    if (copy) {
      inBackground(fetchAndStore(path, built, server, keep));
      console.log('cache data', withoutQuery(path));
      return storedAnswer(copy);
    }
  }
  return fetchRaw(path, built, server).catch(async (error) => {
    const copy = await copyInstead(error, path, options, base).catch(() => undefined);
    return copy ? storedAnswer(copy) : handleRequestFailure(error, built, path, server);
  });
};

/** Returns the raw response, or nothing if the login page has opened. */
export const requestSimple = (address: string, options: RequestOptions, base?: string) =>
  endWithLogin(options, (build) => answerSimple(address, options, base, build));

/** For the forms and pages of the login. */
export const requestHTML = async (
  path: string,
  options: RequestOptions,
  base?: string,
): Promise<HttpAnswer | undefined> => {
  const server = secondaryBase(base);
  const built = buildRequestOptions(options, path, server);
  return fetchRaw(path, built, server).catch((error) => handleRequestFailure(error, built, path, server));
};

/** Downloads into a file, which appears only when it is complete. */
export const requestFile = async (
  address: string,
  options: RequestOptions,
  givenBase: string | undefined,
  localPath: string,
): Promise<FileAnswer> => {
  const [path, base] = targetOf(address, givenBase);
  const server = secondaryBase(base);
  const built = buildRequestOptions(options, path, server);
  try {
    return await fetchFile(path, built, server, localPath);
  } catch (error) {
    handleRequestFailure(error, built, path, server);
    throw error;
  }
};

/** For other servers: sends the options unchanged, without the client's headers. */
export const requestUrl = async (
  path: string,
  options: RequestOptions,
  base?: string,
): Promise<HttpAnswer | undefined> => {
  const server = secondaryBase(base);
  return fetchRaw(path, options, server).catch((error) => handleRequestFailure(error, options, path, server));
};
