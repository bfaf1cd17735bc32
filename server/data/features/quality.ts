import type { Feature } from '.';

const code = 'Tellan_Integration_Quality_Manage_For_Mobile';

const readsAll = ['BrowseAll'];

export const feature: Feature = {
  modules: [
    {
      id: '1',
      code,
      name: '质量检查',
      levels: ['PROJECT'],
      extData: {
        offlineVersion: 0,
        // What the client copies to the phone before it works without a network.
        offlineDatas: [
          { name: '权限', dataUrl: `/uaa/auths/moduleAuthTargets/${code}?deptId={projectId}` },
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
      },
    },
  ],
  rights: {
    [code]: {
      manager: {
        Quality_Check: ['BrowseAll', 'ModifyAll', 'ModifySelf', 'DeleteSelf'],
        Quality_Rectification: ['ModifyGrant'],
        Quality_Risk: ['ModifySelf'],
      },
      inspector: { Quality_Check: ['BrowseAll', 'ModifySelf', 'DeleteSelf'] },
      responsible: { Quality_Check: readsAll, Quality_Rectification: ['ModifyGrant'] },
      reviewer: { Quality_Check: readsAll, Quality_Risk: ['ModifySelf'] },
    },
  },
};
