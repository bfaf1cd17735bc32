import { freeSpace } from '#/platform/files';

/** What the device says of its storage. */
export const SpaceModule = {
  /** Bytes that can still be stored. */
  getSDAvailableSize: freeSpace,
};
