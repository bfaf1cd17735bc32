import { BASE_CONFIG, BASE_UPLOAD_URL, BASE_URL } from './env';

const originOf = (address: string): string => /^https?:\/\/[^/?#]+/i.exec(address)?.[0].toLowerCase() ?? '';

const ownOrigin = originOf(BASE_URL);
/** The login may only be sent over https, to this device itself, or if the client's own server has no https either. */
const isSafe = (origin: string): boolean =>
  /^(https:|http:\/\/127\.0\.0\.1(:|$))/.test(origin) || (!!origin && ownOrigin.startsWith('http:'));
/** The file server needs the login too, but its pages are uploaded files, so they must not call the client. */
const fileOrigin = originOf(BASE_UPLOAD_URL);
const moduleOrigins = new Set(BASE_CONFIG.WEB_MODULE_HOSTS.map(originOf).filter(isSafe));

export const isOwnServer = (address: string): boolean => originOf(address) === ownOrigin;

/**
 * Web modules may have hosts of their own. Call this only for URLs from the client's own server and for the device's
 * local server.
 */
export const trustModule = (address: string): void => {
  const origin = originOf(address);
  if (isSafe(origin) && origin !== fileOrigin) moduleOrigins.add(origin);
};

/** Whether the page at this URL may call the client's functions and receive the user's login. */
export const hasBridge = (address: string): boolean => isOwnServer(address) || moduleOrigins.has(originOf(address));

/** Whether requests to this URL contain the login. */
export const receivesLogin = (address: string): boolean =>
  hasBridge(address) || (isSafe(fileOrigin) && originOf(address) === fileOrigin);

/** Returns the host of a URL, unless it belongs to the client, a module or the file server. */
export const foreignHost = (address: string): string | undefined =>
  receivesLogin(address) ? undefined : originOf(address).replace(/^.*[/@]/, '') || undefined;

/** Scheme and host of every page that may call the client. */
export const bridgeOrigins = (): string[] => [ownOrigin, ...moduleOrigins];
