/**
 * Describes the modules that the client can open, each with a code, a name and the levels on which
 * it is held. The settings in extData vary by module: data to copy for offline use, badge counts,
 * a business code or the address of a web page. Their placeholders in braces are plain text here
 * and stay in the data for a later step to fill in.
 */
export interface ModuleRecord {
  id: string;
  code: string;
  name: string;
  extData: Record<string, unknown>;
  /** Where it is held: on projects, by the enterprise as a whole, or both. */
  levels: ('PROJECT' | 'ENTERPRISE')[];
}

/** The count that shows on the to-do card and on its tab. */
const todoBadge = {
  badgeKeys: ['BK_TODO'],
  badgeConfigs: [
    {
      badgeDataUrl: '/badge/{projectId}/badges/fetchBadges',
      badgesConfig: [{ dataPath: '0.data', badgeKey: 'BK_TODO' }],
    },
  ],
};

/**
 * Only the name is inserted. Without a dollar sign, {host}, {orgId} and {orgType} remain as they
 * are in the string.
 */
const webPage = (name: string) => ({ staticUrl: `{host}/h5/${name}.html?orgId={orgId}&orgType={orgType}` });

/**
 * Used both as the module's code and within the offline address for permissions, so that the two
 * can't drift apart.
 */
const quality = 'Tellan_Integration_Quality_Manage_For_Mobile';

/** What the client copies to the phone before it works without a network. */
const qualityOffline = {
  offlineVersion: 0,
  offlineDatas: [
    { name: '权限', dataUrl: `/uaa/auths/moduleAuthTargets/${quality}?deptId={projectId}` },
    { name: '设置', dataUrl: '/statistic/{projectId}/InspectionAssociations/qualityInspection' },
    {
      name: '检查项',
      dataUrl: '/quality/{projectId}/checkpoints/templates/whole?ifOther=true&checkPointId=',
      mappings: [
        {
          urlRegs: ['/quality/(\\d+)/checkpoints/templates/whole'],
          retArray: true,
          replaceKeys: [{ index: 1, dataKey: '{projectId}' }],
        },
      ],
    },
  ],
};

export const modules: ModuleRecord[] = [
  { id: '1', code: quality, name: '质量检查', extData: qualityOffline, levels: ['PROJECT'] },
  { id: '2', code: 'Tellan_Integration_Safety_Manage_For_Mobile', name: '安全检查', extData: {}, levels: ['PROJECT'] },
  { id: '3', code: 'Tellan_Document_For_Mobile', name: '文档中心', extData: {}, levels: ['PROJECT'] },
  {
    id: '4',
    code: 'Demo_Board_For_Mobile',
    name: '巡检看板',
    extData: { businessCode: 'DEMO_BOARD' },
    levels: ['PROJECT', 'ENTERPRISE'],
  },
  { id: '5', code: 'TaskList_Module_For_Mobile', name: '我的待办', extData: todoBadge, levels: ['PROJECT'] },
  { id: '11', code: 'Demo_Portal_For_Mobile', name: '企业门户', extData: webPage('portal'), levels: ['ENTERPRISE'] },
  {
    id: '12',
    code: 'Demo_Dashboard_For_Mobile',
    name: '经营看板',
    extData: webPage('dashboard'),
    levels: ['ENTERPRISE'],
  },
];
