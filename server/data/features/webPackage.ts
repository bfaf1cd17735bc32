import type { Feature } from '.';

const code = 'Demo_Handbook_For_Mobile';
const firstAid = 'Demo_First_Aid_For_Mobile';

const offlineH5 = {
  enable: true,
  type: 'ThirdPage',
  localUrl: '/index.html',
  params: {},
  h5package: { packageName: 'demo', versionFile: 'version.json' },
};

/** A page that the client contains, among the files that web modules share. */
const offline = { enable: true, type: 'ThirdPage', localUrl: 'firstAid.html' };

/** Web modules that phones can open without a network. Browsers load them from their address. */
export const feature: Feature = {
  modules: [
    {
      id: '90',
      code,
      name: '安全手册',
      extData: { offlineH5, staticUrl: '{host}/h5/handbook/index.html' },
      levels: ['PROJECT'],
    },
    {
      id: '91',
      code: firstAid,
      name: '急救卡',
      extData: { offline, staticUrl: '{host}/lib/h5lib/cache/firstAid.html' },
      levels: ['PROJECT'],
    },
  ],
  menu: [
    ['152', '150', 'handbook', '安全手册', 'ThirdPage', { icon: 'icon_main_handbook', moduleCode: code }],
    ['153', '150', 'firstAid.offline', '急救卡', 'ThirdPage', { icon: 'icon_main_emergency', moduleCode: firstAid }],
  ],
};
