import { BASE_CONFIG, BASE_UPLOAD_URL, BASE_URL } from './env';

const originOf = (address: string): string => /^https?:\/\/[^/?#]+/i.exec(address)?.[0].toLowerCase() ?? '';

const own = originOf(BASE_URL);
/** The login travels unprotected only where the client's own server has no other way, or where it stays on the device. */
const isSafe = (origin: string): boolean =>
  /^(https:|http:\/\/127\.0\.0\.1(:|$))/.test(origin) || (!!origin && own.startsWith('http:'));
/** The server of files knows the login too, but its pages are files that somebody has sent. */
const ofFiles = originOf(BASE_UPLOAD_URL);
const ofModules = new Set(BASE_CONFIG.WEB_MODULE_HOSTS.map(originOf).filter(isSafe));

export const isOwnServer = (address: string): boolean => originOf(address) === own;

/**
 * Web modules may live on hosts of their own. Called only where an answer of the client's own server is read, and for the
 * device's own server.
 */
export const trustModule = (address: string): void => {
  const origin = originOf(address);
  if (isSafe(origin) && origin !== ofFiles) ofModules.add(origin);
};

/** Whether the page at this address may call the client's functions and learn who is logged in. */
export const hasBridge = (address: string): boolean => isOwnServer(address) || ofModules.has(originOf(address));

/** Whether requests to this address carry the login. */
export const takesLogin = (address: string): boolean =>
  hasBridge(address) || (isSafe(ofFiles) && originOf(address) === ofFiles);

/** The host whose page stands at an address, unless that is one of the client's own, a module's or its files'. */
export const strangerAt = (address: string): string | undefined =>
  takesLogin(address) ? undefined : originOf(address).replace(/^.*[/@]/, '') || undefined;

/** Scheme and host of every page that may call the client. */
export const bridgeOrigins = (): string[] => [own, ...ofModules];
