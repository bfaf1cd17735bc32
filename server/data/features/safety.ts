import type { Feature } from '.';

const code = 'Tellan_Integration_Safety_Manage_For_Mobile';

const readsAll = ['BrowseAll'];

export const feature: Feature = {
  modules: [{ id: '2', code, name: '安全检查', extData: {}, levels: ['PROJECT'] }],
  rights: {
    [code]: {
      manager: {
        Safety_Check: ['BrowseAll', 'ModifyAll', 'ModifySelf', 'DeleteSelf'],
        Safety_Rectification: ['ModifyGrant'],
        Safety_Review: ['ModifySelf'],
      },
      inspector: { Safety_Check: ['BrowseAll', 'ModifySelf', 'DeleteSelf'] },
      responsible: { Safety_Check: readsAll, Safety_Rectification: ['ModifyGrant'] },
      reviewer: { Safety_Check: readsAll, Safety_Review: ['ModifySelf'] },
    },
  },
};
