import type { Id } from '#/core/ids';
import type { Proof } from './receipt';

export type Headers = Record<string, string>;

/** Lets a progress listener stop the request that it watches. */
export interface RequestTask {
  cancel(): void;
}

/** The decoded body of the server's answer stands in `data`; it is undefined when the body was empty. */
export interface JsonReply<T> {
  data: T;
}

export interface RequestOptions {
  method?: 'GET' | 'POST' | 'PUT' | 'DELETE' | 'PATCH' | 'HEAD';
  /** As the caller encoded it: JSON text, or form text. */
  body?: string;
  /** Win over the headers that the pipeline adds. */
  headers?: Headers;
  /** "include" sends the cookies of the session. */
  credentials?: 'omit' | 'include';
  /** An expired login is the caller's matter; it does not open the login page. */
  silent?: boolean;
  /** Answer first from the copy in the offline store, and refresh that copy meanwhile. */
  useCache?: boolean;
  /** Always ask the server: no response cache, no copy of the offline store, also in offline mode. */
  forceFetch?: boolean;
  /** No copy can answer: refused at once while the client is offline. */
  online?: boolean;
  /** Go out even when the device reports no network (login, devices on the site's own network). */
  isIot?: boolean;
  needAuthorization?: boolean;
  needXToken?: boolean;
  /** Send exactly these options: no headers added, no method rewritten, no copy kept. */
  keepOptions?: boolean;
  /** Part of the offline store that keeps a copy of the reply. */
  isBasicData?: boolean;
  isTaskData?: boolean;
  isLocalData?: boolean;
  /** The project that the reply is about, if that may be another than the present one: its copies answer and are renewed. */
  projectId?: Id;
  /** The path under which the copy is kept, where replies to several paths say the same. */
  keptAs?: string;
  /** The stored copy answers only the login that asked for it. */
  checkToken?: boolean;
  /** For a web module, which judges the reply itself: it keeps its nulls, which the client's own pages never see. */
  asSent?: boolean;
  /** Changes nothing, although its method says otherwise. */
  asks?: boolean;
  /** Name of the call, for readers of the code that sends it. */
  syncKey?: string;
  /**
   * The same for every try of one submitted form; the server then keeps one record, however often it arrives. Any other
   * change gets a key of its own, and keeps it for the next try while nobody knows whether the server has made it.
   */
  idempotencyKey?: string;
  /** Whoever tries again means the same change, whatever else he says by then: his place, another photo. */
  oneAtATime?: boolean;
  /** What proves that the server has made a change; by default that it does not refuse it. */
  proof?: Proof;
  /** Milliseconds until a silent server counts as no answer. */
  timeout?: number;
  signal?: AbortSignal;
  progress?: (received: number, total: number, task: RequestTask) => void;
  uploadProgress?: (sent: number, total: number, task: RequestTask) => void;
  cacheCallback?: CacheCallback;
}

export const isRead = ({ method = 'GET' }: RequestOptions): boolean => ['GET', 'HEAD'].includes(method);

/** Who keeps a copy of the reply only asks, whatever the method. */
export const keepsCopy = ({ isBasicData, isTaskData, isLocalData, useCache }: RequestOptions): boolean =>
  Boolean(isBasicData || isTaskData || isLocalData || useCache);

export const isChange = (options: RequestOptions): boolean => !isRead(options) && !keepsCopy(options) && !options.asks;

/** Is handed every successful JSON reply, and keeps a copy where the options ask for one. */
export type CacheCallback = (path: string, reply: JsonReply<unknown>, options: RequestOptions, base: string) => void;
