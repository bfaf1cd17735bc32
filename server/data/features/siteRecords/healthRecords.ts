import type { Feature, Rights } from '..';

const codeOf = (name: string) => `Tellan_AntiEpidemic_${name}_For_Mobile`;

const tile = (id: string, name: string, text: string, page: string, icon: string) =>
  [id, '2300', codeOf(name), text, page, { icon, moduleCode: codeOf(name) }] as const;

const everybody = (target: string): Rights => {
  const [reads, writes] = [{ [target]: ['BrowseAll'] }, { [target]: ['BrowseAll', 'ModifySelf'] }];
  return { manager: writes, inspector: reads, responsible: writes, reviewer: reads };
};

const [incoming, outgoing] = ['Tellan_AntiEpidemic_Supplies_InStock', 'Tellan_AntiEpidemic_Supplies_OutStock'];
const [reads, writes] = [['BrowseAll'], ['BrowseAll', 'ModifySelf']];

export const feature: Feature = {
  modules: [
    ['2305', 'TemperatureCheck', '体温检测'],
    ['2306', 'Visitor', '外来登记'],
    ['2307', 'DisinfectionSterilization', '防疫消杀'],
    ['2308', 'Supplies', '防疫物资'],
  ].map(([id = '', name = '', text = '']) => ({
    id,
    code: codeOf(name),
    name: text,
    extData: {},
    levels: ['PROJECT'],
  })),
  menu: [
    [...tile('2305', 'TemperatureCheck', '体温检测', 'TemperatureListPage', 'icon_main_temperature')],
    [...tile('2306', 'Visitor', '外来登记', 'VisitorListPage', 'icon_main_visitors')],
    [
      ...tile(
        '2307',
        'DisinfectionSterilization',
        '防疫消杀',
        'DisinfectionSterilizationListPage',
        'icon_main_disinfection',
      ),
    ],
    [...tile('2308', 'Supplies', '防疫物资', 'SuppliesListPage', 'icon_main_antiepidemic_supplies')],
    [
      '2309',
      '2300',
      'stock',
      '全部防护用品',
      'SuppliesDetailPage',
      { icon: 'icon_main_antiepidemic_ds', moduleCode: codeOf('Supplies') },
    ],
  ],
  rights: {
    [codeOf('DisinfectionSterilization')]: everybody('Tellan_AntiEpidemic_DisinfectionSterilization'),
    [codeOf('Supplies')]: {
      manager: { [incoming]: writes, [outgoing]: writes },
      responsible: { [incoming]: writes, [outgoing]: reads },
      inspector: { [incoming]: reads, [outgoing]: reads },
      reviewer: { [incoming]: reads, [outgoing]: reads },
    },
  },
  dictionaries: {
    TemperatureChecksAreaDict: [
      { id: 1, code: 'E', name: '东门' },
      { id: 2, code: 'W', name: '西门' },
    ],
    DisinfectionSterilizationAreaDict: [
      { id: 1, code: 'A1', name: '生活区' },
      { id: 2, code: 'A2', name: '办公区' },
      { id: 3, code: 'A3', name: '食堂' },
    ],
    AntiEpidemicSuppliesDict: [
      { id: 1, code: 'KZ', name: '口罩', unit: '个' },
      { id: 2, code: 'XDY', name: '消毒液', unit: '瓶' },
    ],
  },
};
