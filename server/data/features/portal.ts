/*
 * Declares modules that show boards, tasks and web pages, and lets four roles work offline. It
 * adds no menu entries of its own.
 */
import type { Feature } from '.';

/** A web page with a badge on its card and tab. */
const todo = {
  businessCode: 'DEMO_TODO',
  badgeKeys: ['BK_TODO'],
  badgeConfigs: [
    {
      badgeDataUrl: '/badge/{projectId}/badges/fetchBadges',
      badgesConfig: [{ dataPath: '0.data', badgeKey: 'BK_TODO' }],
    },
  ],
};

/**
 * Only the name is filled in here; {host}, {orgId} and {orgType} stay as placeholders. Modules 12
 * and 13 get the same dashboard address but differ in level, one for the enterprise and one for
 * projects.
 */
const webPage = (name: string) => ({ staticUrl: `{host}/h5/${name}.html?orgId={orgId}&orgType={orgType}` });

/**
 * Both the key in the rights and the target inside them, so moduleRights returns one entry with
 * this code and BrowseAll for each role below.
 */
const offlineSetting = 'Tellan_Offline_Setting_For_Mobile';
const mayWorkOffline = { [offlineSetting]: ['BrowseAll'] };

export const feature: Feature = {
  modules: [
    {
      id: '4',
      code: 'Demo_Board_For_Mobile',
      name: '巡检看板',
      extData: { businessCode: 'DEMO_BOARD' },
      levels: ['PROJECT', 'ENTERPRISE'],
    },
    { id: '5', code: 'TaskList_Module_For_Mobile', name: '待办任务', extData: todo, levels: ['PROJECT'] },
    {
      id: '11',
      code: 'Demo_Portal_For_Mobile',
      name: '企业门户',
      extData: webPage('portal'),
      levels: ['ENTERPRISE'],
    },
    {
      id: '12',
      code: 'Demo_Dashboard_For_Mobile',
      name: '经营看板',
      extData: webPage('dashboard'),
      levels: ['ENTERPRISE'],
    },
    { id: '13', code: 'Demo_Web_For_Mobile', name: '看板', extData: webPage('dashboard'), levels: ['PROJECT'] },
  ],
  rights: {
    [offlineSetting]: {
      manager: mayWorkOffline,
      inspector: mayWorkOffline,
      responsible: mayWorkOffline,
      reviewer: mayWorkOffline,
    },
  },
};
