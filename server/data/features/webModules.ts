import type { Feature } from '.';

const code = 'Demo_Bridge_For_Mobile';

export const feature: Feature = {
  modules: [{ id: '81', code, name: '桥接演示', extData: { businessCode: 'DEMO_BRIDGE' }, levels: ['PROJECT'] }],
  menu: [
    ['800', '110', 'device', '网页与设备', 'SectionSmallItemsView', {}],
    ['801', '800', 'bridge', '桥接演示', 'ThirdPage', { icon: 'icon_main_bridge', moduleCode: code }],
    ['804', '800', 'sign', '手写签名', 'SignBoardPage', { icon: 'icon_main_signature', moduleCode: code }],
  ],
};
