import { logError } from '#/core/log';
import { storage } from '#/core/session';
import * as account from '#/services/account/api';
import { BrowseAll, hasRights, ModifyAll } from '../actionRights';
import { getModuleAuthTargets } from '../modules';

/** Whether the user may edit the dictionary of material and device types. Always asks the server. */
export const isEquipmentModifyType = async (
  onResult?: (allowed: boolean) => void,
  onError?: (error: unknown) => void,
): Promise<void> => {
  let allowed: boolean;
  try {
    const reply = await account.getModuleAuthTargets(storage.loadProject(), 'Tellan_Materials_Facility_Dict');
    allowed = Boolean(reply?.data?.[0]?.actionRights?.includes(ModifyAll));
  } catch (error) {
    logError('获取材设字典权限', error);
    onError?.(error);
    return;
  }
  onResult?.(allowed);
};

const offlineSetting = 'Tellan_Offline_Setting_For_Mobile';

/** Whether the user may work offline in the project. Always asks the server. */
export const hasOfflineModule = async (): Promise<boolean> => {
  await getModuleAuthTargets(storage.loadProject(), offlineSetting);
  return hasRights(offlineSetting, [BrowseAll]);
};
