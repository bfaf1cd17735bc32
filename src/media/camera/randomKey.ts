import { md5 } from '#/platform/crypto';

/** A unique key for a stored file. */
export const randomKey = (tag: string): string => md5(`${Date.now()}-${Math.random()}-${tag}`);
