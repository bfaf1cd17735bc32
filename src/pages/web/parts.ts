/**
 * The pages for web modules, with everything that modules can call. They are loaded together when the first of them
 * opens.
 */
export { default as H5Page } from './H5Page';
export { default as H5ProjectHomePage } from './H5ProjectHomePage';
export { default as H5View } from './H5View';
export { default as SelectedLocalPhotoAlbumPage } from './SelectedLocalPhotoAlbumPage';
export { default as SharePage } from './SharePage';
export { default as ShowPrivatePage } from './ShowPrivatePage';
export { default as ThirdPage } from './ThirdPage';
export { default as ThirdView } from './ThirdView';
