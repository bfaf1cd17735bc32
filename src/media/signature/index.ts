/*
 * Registers the page to sign on and the page that shows the signature.
 */
import { type FeatureRegistry, lazyPage } from '#/core/registry';

export const signature = {
  pages: {
    SignBoardPage: lazyPage(() => import('./SignBoardPage')),
    ShowSignPage: lazyPage(() => import('./ShowSignPage')),
  },
  views: {},
  reducers: {},
} satisfies FeatureRegistry;
