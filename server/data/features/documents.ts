import type { Feature, ModuleRecord, Rights } from '.';

const documents = 'Tellan_Document_For_Mobile';

const documentModule = (id: string, code: string, name: string, extData: ModuleRecord['extData']): ModuleRecord => ({
  id,
  code,
  name,
  extData,
  levels: ['PROJECT'],
});

const drawings = { baseUrl: '/construct-model/drawing', type: 'DRAWING' };
const models = { baseUrl: '/construct-model/model', type: 'MODEL' };

/** Everybody may look. */
const reads = (target: string): Rights => {
  const held = { [target]: ['BrowseAll'] };
  return { manager: held, inspector: held, responsible: held, reviewer: held };
};

export const feature: Feature = {
  menu: [
    ['1700', '110', 'design', '图纸与模型', 'SectionSmallItemsView'],
    [
      '1702',
      '1700',
      'browse',
      '模型浏览',
      'DocEntryPage',
      { icon: 'icon_sets_design', moduleCode: 'Demo_Model_For_Mobile' },
    ],
    [
      '1720',
      '1700',
      'rules',
      '公司制度',
      'DocProjectMainPage',
      { icon: 'icon_main_documents', moduleCode: 'Demo_Company_Document_For_Mobile' },
    ],
  ],
  modules: [
    documentModule('3', documents, '文档中心', { baseUrl: '/doc', type: 'DOC' }),
    documentModule('1720', 'Demo_Company_Document_For_Mobile', '公司制度', {
      baseUrl: '/doc',
      type: 'DOC',
      enterprise: true,
    }),
    documentModule('1701', 'Demo_Drawing_For_Mobile', '施工图纸', {
      ...drawings,
      showStandardShare: true,
      sharePath: '/share.html',
      shareType: 'doc',
    }),
    documentModule('1703', 'Demo_Model_For_Mobile', '建筑模型', models),
    documentModule('1706', 'Demo_Model_View_For_Mobile', '集成模型', models),
  ],
  rights: {
    [documents]: {
      manager: { Tellan_Document: ['BrowseAll', 'ModifyAll', 'ModifySelf', 'DeleteSelf'] },
      inspector: { Tellan_Document: ['BrowseAll', 'ModifySelf', 'DeleteSelf'] },
      responsible: { Tellan_Document: ['BrowseAll'] },
      reviewer: { Tellan_Document: ['BrowseAll'] },
    },
    Demo_Company_Document_For_Mobile: reads('Demo_Company_Document'),
    Demo_Drawing_For_Mobile: reads('Demo_Drawing'),
    Demo_Model_For_Mobile: reads('Demo_Model'),
    Demo_Model_View_For_Mobile: reads('Demo_Model_View'),
  },
};
