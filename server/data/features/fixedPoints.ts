/*
 * Adds the fixed-point patrol to the project menu, with its module and rights; the reviewer can
 * only browse, while the other three roles can also change and delete their own records.
 */
import type { Feature } from '.';

export const fixedPointModule = 'Tellan_Patrol_Record_For_Mobile';
export const fixedPointTarget = 'Tellan_FIX_POINT_INSPECTION';

/**
 * Three roles share this object, so an edit here changes the rights of all three.
 */
const patrols = { [fixedPointTarget]: ['BrowseAll', 'ModifySelf', 'DeleteSelf'] };

export const feature: Feature = {
  modules: [{ id: '1501', code: fixedPointModule, name: '定点巡视', extData: {}, levels: ['PROJECT'] }],
  menu: [
    [
      '1501',
      '120',
      'fixpoint',
      '定点巡视',
      'FixPointInspectionListPage',
      { icon: 'icon_main_fix_point', moduleCode: fixedPointModule, extData: { onlineOnly: false } },
    ],
  ],
  rights: {
    [fixedPointModule]: {
      manager: patrols,
      inspector: patrols,
      responsible: patrols,
      reviewer: { [fixedPointTarget]: ['BrowseAll'] },
    },
  },
};
