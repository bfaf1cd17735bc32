/*
 * Declares the company patrol module with its rights and the dictionary of hazard levels. The
 * rights are written once per step, and onAll repeats them for each kind of patrol.
 */
import type { Feature } from '.';

const code = 'Tellan_Project_Patrol_Inspection_For_Mobile';

/**
 * These words become part of the target names, so Quality with the step Check gives
 * Tellan_Project_Inspection_Quality_Check. A kind added here gets rights for every role at once.
 */
const kinds = ['Quality', 'Safety', 'Others'];

/** The same rights on all kinds of patrol. */
const onAll = (rights: Record<string, string[]>) =>
  Object.fromEntries(
    kinds.flatMap((kind) =>
      Object.entries(rights).map(([step, held]) => [`Tellan_Project_Inspection_${kind}_${step}`, held]),
    ),
  );

/**
 * The manager's three steps over three kinds give nine targets; the other roles have two steps
 * each and so get six.
 */
export const feature: Feature = {
  modules: [
    {
      id: '6',
      code,
      name: '公司巡检',
      levels: ['PROJECT'],
      extData: {
        baseUrl: '/statistic/{deptId}/projectInspections',
        floatBarView: 'FormEntryView',
        dataKey: 'PatrolInspectionList',
      },
    },
  ],
  rights: {
    [code]: {
      manager: onAll({
        Check: ['BrowseAll', 'ModifyAll', 'ModifySelf', 'DeleteAll'],
        Rectification: ['ModifySelf'],
        Review: ['ModifySelf'],
      }),
      inspector: onAll({ Check: ['BrowseAll', 'ModifySelf', 'DeleteSelf'], Review: ['ModifySelf'] }),
      responsible: onAll({ Check: ['BrowseAll'], Rectification: ['ModifySelf'] }),
      reviewer: onAll({ Check: ['BrowseAll'], Review: ['ModifySelf'] }),
    },
  },
  dictionaries: {
    ProjectInspectionFlowLevelDict: [
      { id: 1, code: 'GENERAL', name: '一般' },
      { id: 2, code: 'LARGER', name: '较大' },
      { id: 3, code: 'MAJOR', name: '重大' },
    ],
  },
};
