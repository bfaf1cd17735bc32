export { NetWorkUtil, type PingResult } from './NetWorkUtil';
export { OfflineStateUtil } from './OfflineStateUtil';
