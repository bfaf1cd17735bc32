import { freeSpace } from '#/platform/storage/files';

/** Bytes below which no download begins. */
export const LEAST_SPACE = 10 * 1024 * 1024;

/** What the device says of its storage. */
export const SpaceModule = {
  /** Bytes that can still be stored. */
  getSDAvailableSize: freeSpace,
};
