import type { Feature } from '..';

const code = 'Tellan_Construction_Log_For_Mobile';

const logs = (...rights: string[]) => ({ Tellan_Construction_Log: ['BrowseAll', ...rights] });

export const feature: Feature = {
  modules: [{ id: '2301', code, name: '施工日志', extData: {}, levels: ['PROJECT'] }],
  menu: [
    ['2300', '110', 'records', '现场记录', 'SectionSmallItemsView'],
    ['2301', '2300', 'log', '施工日志', 'ConstructionLogListPage', { icon: 'icon_main_log', moduleCode: code }],
  ],
  rights: {
    [code]: {
      manager: logs('ModifyAll', 'DeleteAll'),
      inspector: logs(),
      responsible: logs('ModifyAll'),
      reviewer: logs(),
    },
  },
  settings: { 101: { [code]: { form: { editLog: true, limitDay: 2 } } } },
};
