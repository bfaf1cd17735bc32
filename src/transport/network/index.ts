export { NetWorkUtil } from './NetWorkUtil';
export { OfflineStateUtil } from './OfflineStateUtil';
