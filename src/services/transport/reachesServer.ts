import { isConnected } from '../network/connectivity';
import { OfflineStateUtil } from '../network/OfflineStateUtil';
import { requestSlots } from './request';

/** Whether the server can be asked; without it only what the device keeps can be read. */
export const reachesServer = (): boolean =>
  OfflineStateUtil.isOnLine() && isConnected() && !requestSlots.isOfflineModal();
