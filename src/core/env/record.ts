import { platformName } from '#/platform/client';
import { type BuildRecord, readOpenSettings, readSecretSettings } from './buildRecord';

/** A hosting page may preset settings on the global name that the session object takes over afterwards. */
function withPreset(settings: BuildRecord): BuildRecord {
  const { storage: preset } = globalThis as { storage?: unknown };
  if (typeof preset !== 'object' || preset === null) return settings;
  // Only known settings: after a live reload the name already holds the session, which must not end up in the log below.
  const known = Object.entries(preset).filter(([key]) => Object.hasOwn(settings, key));
  return { ...settings, ...Object.fromEntries(known) };
}

/** Without a setting a page talks to the server that handed it out, a phone to the local server. */
const ownServer = (): string => (platformName === 'web' && globalThis.location?.origin) || 'http://localhost:8080';

const openSettings = readOpenSettings();
export const BASE_CONFIG: Readonly<BuildRecord> = withPreset({ ...openSettings, ...readSecretSettings() });
const printed = Object.entries(BASE_CONFIG).filter(([key]) => Object.hasOwn(openSettings, key));
console.log('env', JSON.stringify(Object.fromEntries(printed)));

/** What tells this build from older ones, as the stores know it. */
export const buildCode = (): number => Number(`${BASE_CONFIG.X_PRODUCT_TYPE_NUMBER}${BASE_CONFIG.GIT_COUNT}`);

/** People write addresses with a slash at the end, or without "https://". */
const serverAddress = (text: string): string => {
  const address = text.trim().replace(/\/+$/, '');
  return !address || /^https?:\/\//i.test(address) ? address : `https://${address}`;
};

export const BASE_URL: string = serverAddress(BASE_CONFIG.BASE_URL) || ownServer();
export const BASE_UPLOAD_URL: string = serverAddress(BASE_CONFIG.BASE_UPLOAD_URL) || BASE_URL;
export const BASE_IO_URL: string = serverAddress(BASE_CONFIG.BASE_IO_URL) || BASE_URL;
export const BASE_SHARE_URL = `${BASE_URL}/share.html?t=`;
