/*
 * Adds an album to projects as one module, whose code recurs in the rights and the menu row and
 * ties the three together.
 */
import type { Feature } from '.';

const code = 'STD_Field_Tellan_Gallery_For_Mobile';

export const feature: Feature = {
  modules: [
    {
      id: '83',
      code,
      name: 'APP相册',
      extData: { isManager: true, isAppGallery: true, isEdit: false },
      levels: ['PROJECT'],
      roles: ['manager'],
    },
  ],
  rights: { [code]: { manager: { [code]: ['CloudGalleryUpload'] } } },
  menu: [['803', '800', 'album', 'APP相册', 'QRNAppGalleryListPage', { icon: 'icon_main_album', moduleCode: code }]],
};
