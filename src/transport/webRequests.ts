import { requestJSON } from './request';

/** The request functions under the names by which web pages ask for them. */
export { requestFile as fetchNativeFile, requestSimple as fetchNativeRaw, requestUrl as fetchUrl } from './request';

export const fetchNative: typeof requestJSON = (path, options, base) =>
  requestJSON(path, { ...options, asSent: true }, base);
