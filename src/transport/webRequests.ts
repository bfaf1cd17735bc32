import { type JsonReply, type OuterOptions, requestJSON } from './request';

/** The request functions, under the names that web pages use. */
export { requestFile as fetchNativeFile, requestSimple as fetchNativeRaw, requestUrl as fetchUrl } from './request';

export const fetchNative = <T>(
  path: string,
  options?: OuterOptions,
  base?: string,
): Promise<JsonReply<T> | undefined> => requestJSON<T>(path, { ...options, asSent: true }, base);
