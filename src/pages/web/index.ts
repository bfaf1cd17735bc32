import { type FeatureRegistry, lazyPage } from '#/core/registry';

/** Pages that show what the web has: modules of the platform, addresses, texts. */
export const web: FeatureRegistry = {
  pages: {
    ThirdPage: lazyPage(() => import('./ThirdPage')),
    H5Page: lazyPage(() => import('./H5Page')),
    ShowPrivatePage: lazyPage(() => import('./ShowPrivatePage')),
    SharePage: lazyPage(() => import('./SharePage')),
  },
  views: { ThirdView: lazyPage(() => import('./ThirdView')) },
  reducers: {},
};
