import { platformName } from '#/platform/client';
import { type BuildRecord, readOpenSettings, readSecretSettings } from './buildRecord';

/** Applies settings that a hosting page has put into the global `storage`, which the session object replaces later. */
function withPreset(settings: BuildRecord): BuildRecord {
  const { storage: preset } = globalThis as { storage?: unknown };
  if (typeof preset !== 'object' || preset === null) return settings;
  // Only known settings: after a live reload `storage` already holds the session, which must not be logged below.
  const known = Object.entries(preset).filter(([key]) => Object.hasOwn(settings, key));
  return { ...settings, ...Object.fromEntries(known) };
}

/** Default server: for a web page the one that delivered it, for a phone the local one. */
const ownServer = (): string => (platformName === 'web' && globalThis.location?.origin) || 'http://localhost:8080';

const openSettings = readOpenSettings();
export const BASE_CONFIG: Readonly<BuildRecord> = withPreset({ ...openSettings, ...readSecretSettings() });
const printed = Object.entries(BASE_CONFIG).filter(([key]) => Object.hasOwn(openSettings, key));
console.log('env', JSON.stringify(Object.fromEntries(printed)));

/** Numeric version code of this build, as in the app stores. */
export const buildCode = (): number => Number(`${BASE_CONFIG.X_PRODUCT_TYPE_NUMBER}${BASE_CONFIG.GIT_COUNT}`);

/** Accepts addresses that end with a slash or lack "https://". */
const serverAddress = (text: string): string => {
  const address = text.trim().replace(/\/+$/, '');
  return !address || /^https?:\/\//i.test(address) ? address : `https://${address}`;
};

export const BASE_URL: string = serverAddress(BASE_CONFIG.BASE_URL) || ownServer();
export const BASE_UPLOAD_URL: string = serverAddress(BASE_CONFIG.BASE_UPLOAD_URL) || BASE_URL;
export const BASE_IO_URL: string = serverAddress(BASE_CONFIG.BASE_IO_URL) || BASE_URL;
export const BASE_SHARE_URL = `${BASE_URL}/share.html?t=`;
