import { isStandard } from '../../env';
import { storage } from '../../session';

interface LocalPhotoSettings {
  AllowManualSave2Local?: boolean;
  AutoSave2Local?: boolean;
}

export const requests = {
  /** Part of the keys in the response cache. */
  apiDataCacheVersion: () => '',
  /** `server` is asked for the update configuration if the request to the build's own server fails. */
  getAppUpdateConfig: (): { server?: string } => ({}),
  getBasisModulesUsePost: isStandard,
  isUnifiedPlatform: () => storage.unifiedPlatform === true,
  isUnsubscribeAccount: () => false,
  localAppPhotoConfigDictConfig: async (_service?: unknown): Promise<LocalPhotoSettings> => ({}),
  needAuthorization: (flag = true): boolean => flag,
  sendDeleteAsPost: () => false,
  sendPutAsPost: () => false,
};
