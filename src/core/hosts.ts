import { BASE_CONFIG, BASE_IO_URL, BASE_SHARE_URL, BASE_UPLOAD_URL, BASE_URL } from './env';

const originOf = (address: string): string => /^https?:\/\/[^/?#]+/i.exec(address)?.[0].toLowerCase() ?? '';

const own = new Set([BASE_URL, BASE_UPLOAD_URL, BASE_IO_URL, BASE_SHARE_URL].map(originOf).filter(Boolean));
const ofModules = new Set(BASE_CONFIG.WEB_MODULE_HOSTS.map(originOf).filter(Boolean));

export const isOwnServer = (address: string): boolean => own.has(originOf(address));

/** Web modules may live on hosts of their own. Call this only with an address that the client's own server names. */
export const trustModule = (address: string): void => {
  const origin = originOf(address);
  if (origin) ofModules.add(origin);
};

/** Whether the page at this address may call the client's functions and learn who is logged in. */
export const hasBridge = (address: string): boolean => isOwnServer(address) || ofModules.has(originOf(address));

/** Scheme and host of every page that may. */
export const bridgeOrigins = (): string[] => [...own, ...ofModules];
