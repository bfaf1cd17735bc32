import { requestJSON } from './request';

/** The request functions, under the names that web pages use. */
export { requestFile as fetchNativeFile, requestSimple as fetchNativeRaw, requestUrl as fetchUrl } from './request';

export const fetchNative: typeof requestJSON = (path, options, base) =>
  requestJSON(path, { ...options, asSent: true }, base);
