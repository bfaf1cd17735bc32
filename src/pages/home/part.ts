import { lazyParts } from '#/core/registry';

/** Home pages and their sections, which always come together. */
export const part = lazyParts(() => import('./parts'));
