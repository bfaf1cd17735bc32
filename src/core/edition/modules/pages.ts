import { isStandardV5 } from '../../env';

/** Which of several pages for the same purpose is opened. */
export const pageMembers = {
  /** The device's album, or the client's own one with or without the newer gallery service. */
  galleryConfig: () => ({
    title: '相册模块',
    config: { mode: 'GRID', firstPageSize: 100, pageSize: 100, limitDay: 0 },
    nativeVersion: { enable: !isStandardV5(), title: '相册' },
    reactNativeVersion: { enable: isStandardV5(), title: '相册' },
    reactNativeApiVersion: { enable: isStandardV5(), title: '相册' },
  }),
  /** The client's album of photos taken with it, which are kept for `limitDay` days. */
  localGalleryConfig: () => ({
    title: 'APP相册模块',
    config: { mode: 'SECTION', firstPageSize: 100, pageSize: 100, limitDay: 90, tip: '90天' },
    h5Version: { enable: !isStandardV5(), title: 'App相册' },
    reactNativeVersion: { enable: isStandardV5(), title: 'App相册' },
  }),
  choosePersonPageConfig: () => ({
    pageName: 'ChoosePersonPage',
    unfoldPageName: 'ChoosePersonPageUnfold',
    showPhone: true,
    placeholder: '请输入用户名称或者手机号码',
  }),
};
