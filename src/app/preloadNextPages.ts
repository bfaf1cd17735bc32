import { logError } from '#/core/log';
import { findPageByKey } from '#/core/lookup';
import type { AnyComponent, LazyComponent } from '#/core/registry';
import { storage } from '#/core/session';
import { loadSharedBundle } from '#/platform/window/sharedBundle';

const isLazy = (page: AnyComponent | undefined): page is LazyComponent => !!page && 'preload' in page;

/** Loads the code of a page before it opens, and what it shares with others. If that fails, the page tries it again. */
export const preloadPage = async (name: string): Promise<void> => {
  const page = findPageByKey(name);
  try {
    await loadSharedBundle();
    if (isLazy(page)) await page.preload();
  } catch (error) {
    logError('preload', error);
  }
};

/** Loads the code of the next pages while the user types the password. */
export function preloadNextPages() {
  setTimeout(async () => {
    if (storage.isLogin()) return;
    // The pages that a user sees in the first minute, in this order.
    for (const name of ['TenantPage', 'ProjectsPage', 'HomePage']) await preloadPage(name);
  }, 1500);
}
