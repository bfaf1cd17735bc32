import { md5 } from '#/platform/crypto';

/** A key for a stored file, which no other file has. */
export const randomKey = (tag: string): string => md5(`${Date.now()}-${Math.random()}-${tag}`);
