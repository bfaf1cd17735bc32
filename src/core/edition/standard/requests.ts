import { isStandard } from '../../env';
import { storage } from '../../session';

interface LocalPhotoSettings {
  AllowManualSave2Local?: boolean;
  AutoSave2Local?: boolean;
}

export const requests = {
  /** Tags the keys of the response cache. */
  apiDataCacheVersion: () => '',
  /** `server` is asked for the update configuration when the build's own one fails. */
  getAppUpdateConfig: (): { server?: string } => ({}),
  getBasisModulesUsePost: isStandard,
  isUnifiedPlatform: () => storage.unifiedPlatform === true,
  isUnsubscribeAccount: () => false,
  localAppPhotoConfigDictConfig: async (_service?: unknown): Promise<LocalPhotoSettings> => ({}),
  needAuthorization: (flag = true): boolean => flag,
  sendDeleteAsPost: () => false,
  sendPutAsPost: () => false,
};
