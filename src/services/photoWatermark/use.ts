import { EditionConfig } from '#/core/edition';
import { storage } from '#/core/session';

/** Photos are only taken in projects, and some editions have no watermark. */
export const hasPhotoWatermark = (): boolean => EditionConfig.hasWaterMarkFunction() && !storage.isEnterprisePortal();
