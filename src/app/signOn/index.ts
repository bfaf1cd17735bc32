import { storage } from '#/core/session';
import { loadSharedBundle } from '#/platform/window/sharedBundle';
import { getQueryString } from './launchQuery';

/**
 * Signs on if another system opened the client with the data for it. Resolves to true if that system now also ends the
 * session. Rejects with the text for the error page.
 */
export const testSSO = async (): Promise<boolean> => {
  if (storage.loginTokenThirdSkip) return false;
  storage.unifiedPlatform = getQueryString('u') === '1';
  if (!getQueryString('sso') && !getQueryString('token')) return false;
  await loadSharedBundle();
  return (await import('./signOnByLink')).signOnByLink();
};
