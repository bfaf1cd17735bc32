import type { Feature } from '.';

const code = 'Tellan_Document_For_Mobile';

export const feature: Feature = {
  modules: [{ id: '3', code, name: '文档中心', extData: {}, levels: ['PROJECT'] }],
  rights: {
    [code]: {
      manager: { Tellan_Document: ['BrowseAll', 'ModifyAll', 'ModifySelf', 'DeleteSelf'] },
      inspector: { Tellan_Document: ['BrowseAll', 'ModifySelf', 'DeleteSelf'] },
      responsible: { Tellan_Document: ['BrowseAll'] },
      reviewer: { Tellan_Document: ['BrowseAll'] },
    },
  },
};
