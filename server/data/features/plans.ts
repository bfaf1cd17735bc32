/*
 * Adds progress management to the project menu, with rights, reasons for delay and a setting for
 * one tenant.
 */
import type { Feature } from '.';

const code = 'Tellan_Progress_Management_For_Mobile';

/**
 * Shared by all four roles, but moduleRights drops it for projects that onlyIn doesn't list.
 */
const approval = { Tellan_Progress_Management_Approval: ['BrowseAll'] };

/**
 * For project 2001 the inspector gets the approval target; for any other project id the list is
 * empty, while the manager keeps review and supervision. Without a project id nothing is filtered,
 * and holdsRight doesn't look at onlyIn at all.
 */
export const feature: Feature = {
  modules: [{ id: '1901', code, name: '进度管理', extData: {}, levels: ['PROJECT'] }],
  menu: [['1901', '1900', 'plan', '进度管理', 'ProcessMainPage', { icon: 'icon_main_plan', moduleCode: code }]],
  rights: {
    [code]: {
      manager: {
        ...approval,
        Tellan_Progress_Management_Review: ['BrowseAll', 'ModifyAll'],
        Tellan_Progress_Management_Supervision: ['BrowseAll', 'ModifyAll'],
      },
      inspector: approval,
      responsible: approval,
      reviewer: approval,
    },
  },
  // This tenant still uses the older page for nodes.
  settings: { 103: { planConfig: { flow: { isV2: false } } } },
  dictionaries: {
    PlanTaskDelayDict: [
      { id: 1, code: 'WEATHER', name: '天气原因' },
      { id: 2, code: 'DESIGN', name: '设计变更' },
      { id: 3, code: 'MATERIAL', name: '材料供应' },
      { id: 4, code: 'LABOUR', name: '劳动力不足' },
    ],
  },
  // In all other projects, a report takes effect without an approval.
  onlyIn: { Tellan_Progress_Management_Approval: ['2001'] },
};
