/*
 * Declares the modules behind the dashboards menu, with their rights and dictionaries. Module
 * codes have to equal those in dashboards/menu.ts, while the rights granted for a module name its
 * code without _For_Mobile.
 */
import type { Feature, Rights } from '.';

const BUILDING = 'Tellan_Project_Build_Node';
const INTERNAL = 'Tellan_Project_Internal_Node';

/**
 * The inspector may only browse. The manager also gets the given changes, so INTERNAL yields
 * BrowseAll, ModifySelf and ModifyAll.
 */
const held = (target: string, ...changes: string[]): Rights => ({
  manager: { [target]: ['BrowseAll', ...changes] },
  inspector: { [target]: ['BrowseAll'] },
});

/**
 * `as const` keeps the literal type of the level, which would otherwise widen to string.
 */
const module = (id: string, code: string, name: string, extData: Record<string, unknown> = {}) => ({
  id,
  code,
  name,
  extData,
  levels: ['ENTERPRISE' as const],
});

export const feature: Feature = {
  modules: [
    module('2421', `${BUILDING}_For_Mobile`, '楼栋节点'),
    module('2422', `${INTERNAL}_For_Mobile`, '内控节点'),
    module('2426', 'Demo_Projects_Building_For_Mobile', '在建项目', { state: 'UnderConstruction' }),
    module('2427', 'Demo_Projects_Completion_For_Mobile', '竣工项目', { state: 'ConstructionComplete' }),
    module('2428', 'Demo_Projects_Join_For_Mobile', '入伙项目', { state: 'Joining' }),
    module('2462', 'Demo_News_For_Mobile', '新闻', { baseUrl: '/statistic/news' }),
    module('2463', 'Demo_Device_Warning_For_Mobile', '设备预警', { baseUrl: '/statistic/deviceWarnings' }),
  ],
  rights: {
    [`${BUILDING}_For_Mobile`]: held(BUILDING, 'ModifyAll'),
    [`${INTERNAL}_For_Mobile`]: held(INTERNAL, 'ModifySelf', 'ModifyAll'),
  },
  dictionaries: {
    BuildingBusinessTypeDict: [
      { id: 1, code: 'ZZ', name: '住宅' },
      { id: 2, code: 'SY', name: '商业' },
    ],
    DesignPlanTemplateTypeDict: [{ id: 3 }, { id: 7 }],
  },
};
