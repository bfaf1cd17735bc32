import type { Feature } from '.';

const code = 'Demo_Handbook_For_Mobile';

const offlineH5 = {
  enable: true,
  type: 'ThirdPage',
  localUrl: '/index.html',
  params: {},
  h5package: { packageName: 'demo', versionFile: 'version.json' },
};

/** A web module that phones keep on the device; browsers open its address. */
export const feature: Feature = {
  modules: [
    {
      id: '90',
      code,
      name: '安全手册',
      extData: { offlineH5, staticUrl: '{host}/h5/handbook/index.html' },
      levels: ['PROJECT'],
    },
  ],
  menu: [['152', '150', 'handbook', '安全手册', 'ThirdPage', { icon: 'icon_main_handbook', moduleCode: code }]],
};
