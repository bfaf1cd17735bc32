import { type FeatureRegistry, lazyParts } from '#/core/registry';

const part = lazyParts(() => import('./parts'));

/** Pages that show what the web has: modules of the platform, addresses, texts. */
export const web: FeatureRegistry = {
  pages: {
    ThirdPage: part('ThirdPage'),
    H5Page: part('H5Page'),
    ShowPrivatePage: part('ShowPrivatePage'),
    SharePage: part('SharePage'),
    SelectedLocalPhotoAlbumPage: part('SelectedLocalPhotoAlbumPage'),
  },
  views: { ThirdView: part('ThirdView') },
  reducers: {},
};
