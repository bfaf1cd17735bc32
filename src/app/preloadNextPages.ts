import { logError } from '#/core/log';
import type { LazyComponent, RegisteredView } from '#/core/registry';
import { storage } from '#/core/session';
import { RouteTable } from './stack/RouteTable';

/** The pages that a user sees in the first minute, in this order. */
const next = ['TenantPage', 'ProjectsPage', 'HomePage'];

const canPreload = (page: RegisteredView | undefined): page is LazyComponent => !!page && 'preload' in page;

/** Loads the code of the next pages while the user types the password. */
export function preloadNextPages() {
  setTimeout(async () => {
    if (storage.isLogin()) return;
    for (const page of next.map((name) => RouteTable[name])) {
      if (canPreload(page)) await page.preload().catch((error: unknown) => logError('preload', error));
    }
  }, 1500);
}
