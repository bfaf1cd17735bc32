import type { Feature } from '.';

const code = 'Demo_Graphic_Record_For_Mobile';

const extData = {
  baseUrl: '/statistic/{deptId}/graphicProgress',
  viewType: 'GraphicProgressCellView',
  floatBarView: 'GraphicProgressFormEntryView',
  dataKey: 'GraphicProgressList',
};

export const feature: Feature = {
  modules: [{ id: '1914', code, name: '填报记录', extData, levels: ['PROJECT'] }],
  menu: [
    ['1902', '1900', 'graphic', '形象进度', 'TopTabLayoutPage', { icon: 'icon_main_progress', moduleCode: code }],
    ['1914', '1902', 'graphic.record', '填报记录', 'DataListContainerView', { moduleCode: code }],
  ],
};
