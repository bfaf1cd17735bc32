import { worksOffline } from './network/connection';
import { isRead } from './options';
import { type JsonReply, type RequestOptions, requestJSON } from './request';
import { noNetwork } from './silence';

/** The request functions, under the names that web pages use. */
export { requestFile as fetchNativeFile, requestSimple as fetchNativeRaw, requestUrl as fetchUrl } from './request';

/** The options that web pages may set. Their names are contracts. */
export interface PageOptions extends RequestOptions {
  /** Except for reads with GET, the request fails in offline mode as it does without a network. */
  online?: boolean;
}

export const fetchNative = async <T>(
  path: string,
  options: PageOptions,
  base?: string,
): Promise<JsonReply<T> | undefined> => {
  if (options.online && !isRead(options) && worksOffline()) throw noNetwork();
  return requestJSON<T>(path, { ...options, asSent: true }, base);
};
