import { freeSpace } from '#/platform/storage/files';

/** In bytes. No download begins with less free space. */
export const LEAST_SPACE = 10 * 1024 * 1024;

/** Information about the device's storage. */
export const SpaceModule = {
  /** In bytes. */
  getSDAvailableSize: freeSpace,
};
