/** The request functions under the names by which web pages ask for them. */
export {
  requestFile as fetchNativeFile,
  requestJSON as fetchNative,
  requestSimple as fetchNativeRaw,
  requestUrl as fetchUrl,
} from './request';
