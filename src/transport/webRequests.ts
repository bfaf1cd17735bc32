import { noNetworkError } from './deadLine';
import { worksOffline } from './network/connection';
import { isRead } from './options';
import { type JsonReply, type OuterOptions, requestJSON } from './request';

/** The request functions, under the names that web pages use. */
export { requestFile as fetchNativeFile, requestSimple as fetchNativeRaw, requestUrl as fetchUrl } from './request';

export const fetchNative = async <T>(
  path: string,
  options: OuterOptions = {},
  base?: string,
): Promise<JsonReply<T> | undefined> => {
  if (options.online && !isRead(options) && worksOffline()) throw noNetworkError();
  return requestJSON<T>(path, { ...options, asSent: true }, base);
};
