import { bytesToHex } from '@noble/hashes/utils.js';
import { randomBytes } from '#/platform/random';

/** A new key of 32 hexadecimal digits. All keys have the same length, so that none is a prefix of another. */
export const randomKey = (): string => bytesToHex(randomBytes(16));
