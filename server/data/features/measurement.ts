import { checkTypes, measureTree } from '../measurement/measureItems';
import type { Feature } from '.';

const code = 'Tellan_Integration_Measurement_Manage_For_Mobile';
/** The statistics in the second tab, which are a web page. */
const statistics = 'homeMeasuredData';

const dictionary = '/measurement/measurementDict';

export const feature: Feature = {
  modules: [
    {
      id: '14',
      code,
      name: '实测实量',
      levels: ['PROJECT'],
      // Data that the client needs to measure without a network.
      extData: {
        offlineDatas: [
          { name: '权限', dataUrl: `/uaa/auths/moduleAuthTargets/${code}?deptId={projectId}` },
          {
            name: '检查类型',
            method: 'POST',
            dataUrl: '/basis/masterData/basicData/query?entityType=MeasurementCheckTypeDict',
          },
          { name: '分部分项', dataUrl: `${dictionary}/partials` },
          { name: '实测细项', dataUrl: `${dictionary}/items` },
          { name: '实测参与方', dataUrl: '/measurement/{projectId}/measurementDict/currentDeptType' },
          ...measureTree
            .flatMap((node) => ('items' in node ? node.items : []))
            .map(({ id }) => ({ name: `实测标准${id}`, dataUrl: `${dictionary}/items/${id}` })),
        ],
      },
    },
    { id: '15', code: statistics, name: '实测数据', extData: { businessCode: 'DEMO_MEASURED' }, levels: ['PROJECT'] },
  ],
  menu: [
    [
      '1401',
      '120',
      'measurement.offline',
      '实测实量',
      'MeasurementModulePage',
      { icon: 'icon_main_measurement', moduleCode: code, extData: { onlineOnly: false } },
    ],
    // An entry without a tile, needed because the client loads only the modules in its menu. It must be available
    // offline: the client hides an entry if none of its children is.
    ['1402', '1401', 'measured.offline', '实测数据', 'ThirdView', { moduleCode: statistics }],
  ],
  rights: {
    [code]: {
      manager: {
        Measurement_Check: ['BrowseAll', 'ModifyAll', 'ModifySelf', 'DeleteAll', 'DeleteSelf'],
        Measurement_Rectification: ['ModifyGrant'],
        Measurement_Review: ['ModifySelf'],
        Measurement_Qualify: ['ModifyAll'],
      },
      inspector: {
        Measurement_Check: ['BrowseAll', 'ModifySelf', 'DeleteSelf'],
        Measurement_Review: ['ModifySelf'],
      },
      responsible: { Measurement_Check: ['BrowseAll'], Measurement_Rectification: ['ModifyGrant'] },
      // Only the creator of a bill reviews it.
      reviewer: { Measurement_Check: ['BrowseAll'] },
    },
  },
  dictionaries: { MeasurementCheckTypeDict: checkTypes },
};
