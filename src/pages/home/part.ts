import { lazyParts } from '#/core/registry';

/** The home pages and their sections, which are loaded together. */
export const part = lazyParts(() => import('./parts'));
