import { type FeatureRegistry, lazyParts } from '#/core/registry';

const part = lazyParts(() => import('./parts'));

/** Pages that show web content: modules of the platform, addresses and texts. */
export const web = {
  pages: {
    ThirdPage: part('ThirdPage'),
    H5Page: part('H5Page'),
    H5ProjectHomePage: part('H5ProjectHomePage'),
    H5ProjectMainPage: part('H5ProjectHomePage'),
    ShowPrivatePage: part('ShowPrivatePage'),
    SharePage: part('SharePage'),
    SelectedLocalPhotoAlbumPage: part('SelectedLocalPhotoAlbumPage'),
  },
  views: { H5View: part('H5View'), ThirdView: part('ThirdView') },
  reducers: {},
} satisfies FeatureRegistry;
