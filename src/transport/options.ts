import type { Id } from '#/core/ids';
import type { Proof } from './receipt';

export type Headers = Record<string, string>;

/** Lets a progress listener stop its request. */
export interface RequestTask {
  cancel(): void;
}

/** `data` is the decoded body of the response, or undefined if the body was empty. */
export interface JsonReply<T> {
  data: T;
}

/** False also for a record without members, which says no more than an empty body. An empty list is content. */
export const hasContent = ({ data }: JsonReply<unknown>): boolean =>
  typeof data === 'object' && !Array.isArray(data) ? Object.keys(data ?? {}).length > 0 : data !== undefined;

/**
 * What a request is for. Without this word, GET and HEAD read, and all other methods change something.
 *
 * - `read`: reads, although its method suggests a change.
 * - `kept`: reads, and the device keeps the reply for work without a network.
 * - `copyFirst`: the same for data that rarely change. Returns the copy at once, and refreshes it in the background.
 */
type Kind = 'read' | 'kept' | 'copyFirst';

export interface RequestOptions {
  kind?: Kind;
  method?: 'GET' | 'POST' | 'PUT' | 'DELETE' | 'PATCH' | 'HEAD';
  /** JSON or form text, encoded by the caller. */
  body?: string;
  /** Override the default headers. */
  headers?: Headers;
  /** "include" sends the cookies of the session. */
  credentials?: 'omit' | 'include';
  /** The caller handles an expired login. The login page does not open. */
  silent?: boolean;
  /** Only the server answers, also in offline mode. */
  forceFetch?: boolean;
  /** Sends the request even if the device reports no network, for devices on the site's own network. */
  isIot?: boolean;
  /** The project of the reply, if it can differ from the current one. Its copies are used and refreshed. */
  projectId?: Id;
  /** The path under which the copy is stored, if several paths have the same reply. */
  keptAs?: string;
  /** The stored copy is only valid for the login that requested it. */
  checkToken?: boolean;
  /** For a web module, which checks the reply itself and needs its null values. The client's own pages do not. */
  asSent?: boolean;
  /**
   * The same for every try of a submitted form, so that the server stores only one record. Other changes get a key
   * automatically, and keep it for a retry as long as it is unknown whether the server has made them.
   */
  idempotencyKey?: string;
  /** A retry counts as the same change even if its data differ, for example the user's position or a photo. */
  oneAtATime?: boolean;
  /** What proves that the server has made a change. By default, any reply that is not a refusal. */
  proof?: Proof;
  /** Milliseconds without progress after which the request fails. */
  timeout?: number;
  signal?: AbortSignal;
  progress?: (received: number, total: number, task: RequestTask) => void;
}

/**
 * Older names, which web modules, the settings of modules on the server and customers' features still use. The client's
 * own requests say their `kind` instead.
 */
export interface OuterOptions extends RequestOptions {
  /** Returns the stored copy first, and refreshes it in the background. */
  useCache?: boolean;
  /** The part of the offline store that keeps the reply. */
  isBasicData?: boolean;
  isTaskData?: boolean;
  isLocalData?: boolean;
  /** Whether to send the login in the header `Authorization`, and in `x-token-id`. */
  needAuthorization?: boolean;
  needXToken?: boolean;
  /** Sends exactly these options: no added headers, no rewritten method, no stored copy. */
  keepOptions?: boolean;
  uploadProgress?: (sent: number, total: number, task: RequestTask) => void;
}

/** Web modules and settings on the server may leave the method out, or write it in lower case. */
export const methodOf = ({ method }: RequestOptions): NonNullable<RequestOptions['method']> =>
  (method || 'GET').toUpperCase() as NonNullable<RequestOptions['method']>;

/** Web modules may write the names of headers in lower case. */
export const headerOf = ({ headers = {} }: RequestOptions, name: string): string | undefined =>
  Object.entries(headers).find(([given]) => given.toLowerCase() === name.toLowerCase())?.[1];

export const isRead = (options: RequestOptions): boolean => ['GET', 'HEAD'].includes(methodOf(options));

export const wantsCopyFirst = ({ kind, useCache = kind === 'copyFirst' }: OuterOptions): boolean => useCache;

/** The part of the offline store that keeps the reply. */
export const storeOf = (options: OuterOptions): 'basic' | 'task' | 'local' | undefined => {
  const { kind, isBasicData = kind === 'kept' || kind === 'copyFirst', isTaskData, isLocalData } = options;
  if (isBasicData) return 'basic';
  if (isTaskData) return 'task';
  return isLocalData ? 'local' : undefined;
};

/** A request whose reply is stored only reads, whatever its method. */
export const keepsCopy = (options: OuterOptions): boolean => Boolean(storeOf(options)) || wantsCopyFirst(options);

export const isChange = (options: RequestOptions): boolean =>
  !isRead(options) && !keepsCopy(options) && options.kind !== 'read';

/** Receives every successful JSON reply, and stores a copy if the options request it. */
export type CacheCallback = (path: string, reply: JsonReply<unknown>, options: RequestOptions, base: string) => void;
