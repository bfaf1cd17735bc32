import { EditionConfig } from '#/core/edition';
import { storage } from '#/core/session';

/** Photos are taken in projects only, and some editions leave them as they are. */
export const hasPhotoWatermark = (): boolean => EditionConfig.hasWaterMarkFunction() && !storage.isEnterprisePortal();
