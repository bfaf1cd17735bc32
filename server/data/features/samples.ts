import type { Feature } from '.';

const code = 'Tellan_Sample_Project_For_Mobile';

const evaluates = (...steps: string[]) => Object.fromEntries(steps.map((step) => [`${code}_${step}`, ['ModifySelf']]));

export const feature: Feature = {
  modules: [{ id: '2104', code, name: '样板管理', extData: {}, levels: ['PROJECT'] }],
  menu: [
    ['2104', '2100', 'sample', '样板管理', 'SampleProjectListPage', { icon: 'icon_main_sample', moduleCode: code }],
  ],
  rights: {
    [code]: {
      manager: evaluates('Self', 'Review', 'Final'),
      inspector: evaluates('Final'),
      responsible: evaluates('Self'),
      reviewer: evaluates('Review'),
    },
  },
};
