import { checkTypes } from '../measureItems';
import type { Feature } from '.';

const code = 'Tellan_Integration_Measurement_Manage_For_Mobile';
/** The statistics behind the second tab, a web page of its own. */
const statistics = 'homeMeasuredData';

export const feature: Feature = {
  modules: [
    { id: '14', code, name: '实测实量', extData: {}, levels: ['PROJECT'] },
    { id: '15', code: statistics, name: '实测数据', extData: { businessCode: 'DEMO_BOARD' }, levels: ['PROJECT'] },
  ],
  menu: [
    [
      '1401',
      '120',
      'measurement',
      '实测实量',
      'MeasurementModulePage',
      { icon: 'icon_sets_progress', moduleCode: code, extData: { onlineOnly: false } },
    ],
    // No tile of its own: the client loads only the modules that its menu names.
    ['1402', '1401', 'measured', '实测数据', 'ThirdView', { moduleCode: statistics }],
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
      // Only whoever raised a bill reviews it.
      reviewer: { Measurement_Check: ['BrowseAll'] },
    },
  },
  dictionaries: { MeasurementCheckTypeDict: checkTypes },
};
