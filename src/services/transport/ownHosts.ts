import { BASE_IO_URL, BASE_SHARE_URL, BASE_UPLOAD_URL, BASE_URL } from '#/core/env';

const originOf = (address: string): string => /^https?:\/\/[^/?#]+/i.exec(address)?.[0].toLowerCase() ?? '';

const known = new Set([BASE_URL, BASE_UPLOAD_URL, BASE_IO_URL, BASE_SHARE_URL].map(originOf));

/** For a host that the client's own server names, such as that of a web module. */
export const addOwnHost = (address: string): void => {
  const origin = originOf(address);
  if (origin) known.add(origin);
};

/** The client's own hosts; the login goes to no other. */
export const isOwnHost = (address: string): boolean => known.has(originOf(address));
