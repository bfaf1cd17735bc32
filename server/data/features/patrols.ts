/*
 * Sets up company patrols for online and offline use: a tabbed menu entry, a module for the list
 * and one for its filter, the rights, and the dictionaries that the forms use. Both modules read
 * from the same base address and differ in their dataKey. The list module also names what the
 * client must download beforehand, including two of the dictionaries below.
 */
import { environmentHazardTypes } from '../bills/environmentHazards';
import type { Feature } from '.';

/**
 * Used by the menu, the module, the rights and the offline rights address, which must all name the
 * same module.
 */
const code = 'Tellan_Project_Patrol_Inspection_For_Mobile';

/**
 * Ties tab 1503 to the filter module. The rights below are listed under the main code only.
 */
const filterCode = 'Tellan_Project_Patrol_Inspection_Filter_For_Mobile';

/**
 * The braces are plain text here, not interpolation, so {deptId} stays in the address as a
 * placeholder. The offline addresses work the same way: only the parts written with a dollar sign
 * are filled in on the server.
 */
const baseUrl = '/statistic/{deptId}/projectInspections';

/**
 * Each kind becomes part of a target name, such as Tellan_Project_Inspection_Environment_Review.
 * With four kinds, the manager's three steps give twelve targets.
 */
const kinds = ['Quality', 'Safety', 'Environment', 'Others'];

/** Applies the same rights to all types of patrols. */
const onAll = (rights: Record<string, string[]>) =>
  Object.fromEntries(
    kinds.flatMap((kind) =>
      Object.entries(rights).map(([step, held]) => [`Tellan_Project_Inspection_${kind}_${step}`, held]),
    ),
  );

/**
 * Entry 125 holds the tabs 126 and 1503. The offline list ends with one POST request per
 * dictionary, and the name in its address must match a key under dictionaries. The responsible
 * role gets eight targets from onAll and the batch assignment as a ninth, which is added outside
 * onAll because it doesn't depend on the kind.
 */
export const feature: Feature = {
  menu: [
    [
      '125',
      '120',
      'patrol.offline',
      '公司巡检',
      'TopTabLayoutPage',
      { icon: 'icon_main_patrol', moduleCode: code, extData: { onlineOnly: false } },
    ],
    [
      '126',
      '125',
      'patrol.list.offline',
      '巡检记录',
      'DataListContainerView',
      { moduleCode: code, extData: { onlineOnly: false } },
    ],
    [
      '1503',
      '125',
      'patrol.filter',
      '筛选',
      'DataListContainerView',
      { icon: 'icon_navigation_filter', moduleCode: filterCode },
    ],
  ],
  modules: [
    {
      id: '6',
      code,
      name: '公司巡检',
      levels: ['PROJECT'],
      extData: {
        baseUrl,
        floatBarView: 'FormEntryView',
        dataKey: 'PatrolInspectionList',
        // Data that its forms need without a network.
        offlineDatas: [
          { name: '权限', dataUrl: `/uaa/auths/moduleAuthTargets/${code}?deptId={projectId}` },
          {
            name: '设置',
            dataUrl: '/statistic/{projectId}/InspectionAssociations/projectInspection?projectId={projectId}',
          },
          ...['ProjectInspectionFlowLevelDict', 'ProjectInspectionTypeDict'].map((dictionary) => ({
            name: dictionary === 'ProjectInspectionTypeDict' ? '检查项' : '隐患程度',
            method: 'POST',
            dataUrl: `/basis/masterData/basicData/flatJson/list?entityType=${dictionary}`,
          })),
        ],
      },
    },
    {
      id: '1503',
      code: filterCode,
      name: '筛选',
      levels: ['PROJECT'],
      extData: { baseUrl, floatBarView: 'FormEntryView', dataKey: 'PatrolInspectionFilterList' },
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
      responsible: {
        ...onAll({ Check: ['BrowseAll'], Rectification: ['ModifySelf'] }),
        Tellan_Project_Inspection_Batch_Assignment: ['BrowseAll'],
      },
      reviewer: onAll({ Check: ['BrowseAll'], Review: ['ModifySelf'] }),
    },
  },
  dictionaries: {
    ProjectInspectionTypeDict: [
      { id: 1, code: 'MATERIAL', name: '材料堆放' },
      { id: 2, code: 'ENVIRONMENT', name: '文明施工' },
    ],
    EnvironmentLurkingPerilTypeDict: environmentHazardTypes,
    ProjectInspectionFlowLevelDict: [
      { id: 1, code: 'GENERAL', name: '一般' },
      { id: 2, code: 'LARGER', name: '较大' },
      { id: 3, code: 'MAJOR', name: '重大' },
    ],
  },
};
