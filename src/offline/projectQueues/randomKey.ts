import { bytesToHex } from '@noble/hashes/utils.js';
import { randomBytes } from '#/platform/random';

/** A new key of 32 digits. All are equally long, so that none is the beginning of another. */
export const randomKey = (): string => bytesToHex(randomBytes(16));
