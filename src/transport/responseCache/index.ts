import { EditionConfig } from '#/core/edition';
import { BASE_URL } from '#/core/env';
import { storage } from '#/core/session';
import { md5 } from '#/platform/crypto';
import { withoutQuery } from '../fetch';
import { reachesServer } from '../network/connection';
import { hasContent } from '../options';
import { type CacheManager, type JsonReply, type RequestOptions, registerCacheManager } from '../request';
import { StaleMarks } from '../StaleMarks';
import { tenantOf } from '../tenantHeader';
import { ApiCacheTable } from './AppDatabaseManager';
import { isCached } from './rules';

export { AppDatabaseManager } from './AppDatabaseManager';

/** If the path contains the organisation, all projects share the key. */
const projectPart = (path: string, { projectId = storage.loadProject() }: RequestOptions) =>
  /(instanceId|deptId)=/.test(path) ? 'projectId' : projectId;

/** Builds the key from everything on which the reply depends. Returns nothing if no user is logged in. */
const keyOf = (path: string, options: RequestOptions): string | undefined => {
  const tenant = tenantOf(options);
  const user = storage.getUserId();
  if (!tenant || !user || user === '0') return undefined;
  const version = EditionConfig.apiDataCacheVersion();
  const body = options.method === 'POST' ? md5(options.body ?? '') : '';
  const parts = [tenant, projectPart(path, options), user, options.method, body];
  return [version ? `${path}_${version}` : path, ...parts].join('_');
};

const MOST_PROJECTS = 3;

/** JSON texts by key, for the latest projects. Each caller gets a copy of its own, which it may modify. */
const memory = new Map<string, Map<string, string>>();
let memoryTenant = '';

const memoryOfProject = (): Map<string, string> => {
  const tenant = storage.getTenantId();
  if (tenant !== memoryTenant) memory.clear();
  memoryTenant = tenant;
  const project = storage.loadProject();
  const present = memory.get(project) ?? new Map<string, string>();
  const [oldest] = memory.keys();
  if (!memory.has(project) && memory.size >= MOST_PROJECTS && oldest !== undefined) memory.delete(oldest);
  memory.set(project, present);
  return present;
};

/** Replies that the user wants to refresh. */
const staleReplies = new StaleMarks();

/** Marks cached replies whose path starts with `start`, or all, as outdated: the server is asked first again. */
export const markRepliesStale = (start = ''): void => staleReplies.mark(start);

const parse = (text: string): JsonReply<unknown> => JSON.parse(text);

const warn = (what: string) => (error: unknown) => console.warn(what, error instanceof Error ? error.message : error);

const lookUp = async (path: string, options: RequestOptions): Promise<JsonReply<unknown> | undefined> => {
  const key = isCached(path, options) && keyOf(path, options);
  if (!key || (staleReplies.isStale(key) && reachesServer())) return undefined;
  const start = Date.now();
  const replies = memoryOfProject();
  const remembered = replies.get(key);
  // A browser may block the database. Then the client works without cached replies.
  const text = remembered ?? (await ApiCacheTable.read(key).catch(warn('api缓存读取失败，')));
  if (!text) return undefined;
  replies.set(key, text);
  const reply = parse(text);
  // It may come from a broken gateway, but without the server it is all that the client knows.
  if (!hasContent(reply) && reachesServer()) return undefined;
  const source = remembered ? 'mem' : 'db';
  console.log(`${source} request ${options.method} ${withoutQuery(path)} time = ${Date.now() - start}`);
  return reply;
};

const store = (
  path: string,
  options: RequestOptions,
  reply: JsonReply<unknown>,
  noteAnswer: (key: string) => void,
): void => {
  const key = isCached(path, options) && keyOf(path, options);
  if (!key) return;
  noteAnswer(key);
  const text = JSON.stringify(reply);
  const replies = memoryOfProject();
  // Most refreshes change nothing, and each write costs the browser a rewrite of the whole file.
  if (replies.get(key) === text) return;
  replies.set(key, text);
  ApiCacheTable.save(key, text).catch(warn('api缓存保存失败，'));
};

/** Web modules also send requests to other servers, which may have the same paths. */
const isOwnServer = (base = BASE_URL) => base === BASE_URL;

const manager: CacheManager = {
  getRequestDataFromCache: async (path, options, base) => (isOwnServer(base) ? lookUp(path, options) : undefined),
  startRequest: () => {
    const noteAnswer = staleReplies.startRequest();
    return (path, options, base, reply) => {
      if (isOwnServer(base)) store(path, options, reply, noteAnswer);
    };
  },
};
registerCacheManager(manager);

export const clearCache = (): void => memory.clear();

export const clearCacheAll = async (): Promise<void> => {
  clearCache();
  await ApiCacheTable.clear().catch(warn('api缓存清理失败，'));
};
