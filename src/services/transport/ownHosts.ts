import { BASE_IO_URL, BASE_SHARE_URL, BASE_UPLOAD_URL, BASE_URL } from '#/core/env';

const originOf = (address: string): string => /^https?:\/\/[^/?#]+/i.exec(address)?.[0].toLowerCase() ?? '';

const own = new Set([BASE_URL, BASE_UPLOAD_URL, BASE_IO_URL, BASE_SHARE_URL].map(originOf));

/** The client's own hosts; the login goes to no other. */
export const isOwnHost = (address: string): boolean => own.has(originOf(address));
