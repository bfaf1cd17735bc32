import { hazardTypes } from '../bills/hazards';
import type { Feature, Rights } from '.';

const code = 'Tellan_Integration_Safety_Manage_For_Mobile';

const onBoth = (held: string[]) => ({ Safety_Check: held, Safety_Practice: held });
const reviews = { Safety_Review: ['ModifySelf'] };
/** The right to rectify includes correcting a bill on which nobody has worked yet. */
const edits = { Safety_Rectification: ['ModifyGrant'] };

const rights: Rights = {
  manager: {
    ...onBoth(['BrowseAll', 'ModifyAll', 'ModifySelf', 'DeleteAll', 'DeleteSelf']),
    ...edits,
    ...reviews,
  },
  inspector: { ...onBoth(['BrowseAll', 'ModifySelf', 'DeleteSelf']), ...edits, ...reviews },
  // A contractor who finds a hazard on a patrol creates the bill as well.
  responsible: { ...onBoth(['BrowseAll']), Safety_Check: ['BrowseAll', 'ModifySelf'], ...edits },
  reviewer: { ...onBoth(['BrowseAll']), ...reviews },
};

export const feature: Feature = {
  modules: [
    {
      id: '2',
      code,
      name: '安全检查',
      levels: ['PROJECT'],
      extData: {
        offlineVersion: 0,
        // Data that the client downloads for offline work.
        offlineDatas: [
          { name: '权限', dataUrl: `/uaa/auths/moduleAuthTargets/${code}?deptId={projectId}` },
          { name: '设置', dataUrl: '/statistic/{projectId}/InspectionAssociations/safetyInspection' },
          {
            name: '隐患类型',
            method: 'POST',
            dataUrl: '/basis/masterData/basicData/flatJson/list?entityType=SafetyLurkingPerilTypeDict',
          },
          { name: '检查项', dataUrl: '/safety/safetyLurkingPerilItems/tree' },
          { name: '检查单位', dataUrl: '/safety/{projectId}/safetyInventory/inspectionCompanys' },
        ],
      },
    },
  ],
  menu: [
    [
      '1301',
      '120',
      'safety.practice.offline',
      '安全优秀做法',
      'SafetyModulePracticePage',
      { icon: 'icon_main_safety_practice', moduleCode: code, extData: { onlineOnly: false } },
    ],
    ['1302', '120', 'hazard', '危险源清单', 'HazardListPage', { icon: 'icon_main_hazard', moduleCode: code }],
  ],
  // To-do lists request only the rights for checks.
  rights: { [code]: rights, Tellan_Safety_Check_For_Mobile: rights },
  dictionaries: { SafetyLurkingPerilTypeDict: hazardTypes },
};
