/*
 * Registers drawings, models and documents: a section of the project menu, the modules behind its
 * entries, and the rights of four roles on them. The module code ties these parts together. A menu
 * entry names it as moduleCode, a module record declares it, and the rights use it as a key, so a
 * changed code must change in all of them. One module can serve several entries: the drawing
 * module backs 1701, 1705, 1709, 1714, 1716 and 1719.
 */
import type { Feature, ModuleRecord, Rights } from '.';

const documents = 'Tellan_Document_For_Mobile';
const companyCode = 'Demo_Company_Document_For_Mobile';
const drawingCode = 'Demo_Drawing_For_Mobile';
const modelCode = 'Demo_Model_For_Mobile';

/**
 * Pairs a menu icon with the module that the entry opens. Entries that only group others, such as
 * 1704, give an icon alone, and most tabs give a moduleCode alone.
 */
const entry = (icon: string, moduleCode: string) => ({ icon, moduleCode });

/**
 * Fixes the level to PROJECT, so a module that must also be available to the enterprise needs a
 * full record instead of this helper.
 */
const documentModule = (id: string, code: string, name: string, extData: ModuleRecord['extData']): ModuleRecord => ({
  id,
  code,
  name,
  extData,
  levels: ['PROJECT'],
});

/**
 * The drawing module spreads this into a new object, so its share settings don't end up in the
 * constant.
 */
const drawings = { baseUrl: '/construct-model/drawing', type: 'DRAWING' };
/**
 * Modules 1703 and 1706 hold this same object, so a setting added here reaches both of them.
 */
const models = { baseUrl: '/construct-model/model', type: 'MODEL' };

/** Lets everyone read. */
const reads = (target: string): Rights => {
  // The brackets make the argument the key: reads('Demo_Drawing') gives each role { Demo_Drawing:
  // ['BrowseAll'] }.
  const held = { [target]: ['BrowseAll'] };
  // The four roles share one object, so changing it through one role would change it for all. A
  // role left out here would get an empty list from moduleRights.
  return { manager: held, inspector: held, responsible: held, reviewer: held };
};

/**
 * Each menu row starts with its own id and its parent's: 1709 belongs to 1708, which belongs to
 * 1707 in section 1700. Rows are added at the end of their parent, so their order here is the
 * order of siblings. Demo_Model_View_For_Mobile is written out in the menu, the modules and the
 * rights, and the three spellings must stay equal.
 */
export const feature: Feature = {
  menu: [
    ['1700', '110', 'design', '图纸与模型', 'SectionSmallItemsView'],
    ['1701', '1700', 'drawings', '施工图纸', 'DocVersionListPage', entry('icon_main_drawing', drawingCode)],
    ['1702', '1700', 'browse', '模型浏览', 'DocEntryPage', entry('icon_main_model', modelCode)],
    ['1703', '1700', 'models', '建筑模型', 'DocModuleVersionIntegratePage', entry('icon_main_building', modelCode)],
    ['1704', '1700', 'results', '设计成果', 'DocDesignMainPage', { icon: 'icon_sets_design' }],
    ['1705', '1704', 'r1', '图纸', 'DocVersionView', { moduleCode: drawingCode }],
    ['1706', '1704', 'r2', '集成模型', 'DocIntegrationVersionView', { moduleCode: 'Demo_Model_View_For_Mobile' }],
    ['1707', '1700', 'stages', '设计阶段', 'DocCarouselMainPage', { icon: 'icon_main_stages' }],
    ['1708', '1707', 's1', '初步设计', '', { icon: 'icon_pellov_chu_bu_she_ji' }],
    ['1709', '1708', 's1d', '图纸', 'DocVersionView', { moduleCode: drawingCode }],
    ['1710', '1707', 's2', '施工图设计', '', { icon: 'icon_pellov_fang_an_she_ji' }],
    ['1711', '1710', 's2m', '模型', 'DocVersionView', { moduleCode: modelCode }],
    ['1712', '1700', 'tabs', '资料汇总', 'TopTabLayoutPage', { icon: 'icon_main_folders' }],
    ['1713', '1712', 't1', '项目文档', 'DocProjectMainPage', { moduleCode: documents }],
    ['1714', '1712', 't2', '图纸', 'DocVersionView', { moduleCode: drawingCode }],
    ['1715', '1700', 'portal', '设计门户', 'BottomTabLayoutPage', { icon: 'icon_main_portal' }],
    ['1716', '1715', 'p1', '图纸', 'DocVersionView', { ...entry('icon_tab_drawing', drawingCode), showType: 1 }],
    ['1717', '1715', 'p2', '模型', 'DocVersionView', { ...entry('icon_tab_model', modelCode), showType: 1 }],
    ['1718', '1700', 'single', '图纸总览', 'SimpleLayoutPage', { icon: 'icon_main_layers' }],
    ['1719', '1718', 'o1', '图纸', 'DocVersionView', { moduleCode: drawingCode }],
    ['1720', '1700', 'rules', '公司制度', 'DocProjectMainPage', entry('icon_main_rules', companyCode)],
  ],
  modules: [
    documentModule('3', documents, '文档中心', { baseUrl: '/doc', type: 'DOC' }),
    documentModule('1720', companyCode, '公司制度', {
      baseUrl: '/doc',
      type: 'DOC',
      enterprise: true,
    }),
    documentModule('1701', drawingCode, '施工图纸', {
      ...drawings,
      showStandardShare: true,
      sharePath: '/share.html',
      shareType: 'doc',
    }),
    documentModule('1703', modelCode, '建筑模型', models),
    documentModule('1706', 'Demo_Model_View_For_Mobile', '集成模型', models),
  ],
  rights: {
    [documents]: {
      manager: { Tellan_Document: ['BrowseAll', 'ModifyAll', 'ModifySelf', 'DeleteSelf'] },
      inspector: { Tellan_Document: ['BrowseAll', 'ModifySelf', 'DeleteSelf'] },
      responsible: { Tellan_Document: ['BrowseAll'] },
      reviewer: { Tellan_Document: ['BrowseAll'] },
    },
    [companyCode]: reads('Demo_Company_Document'),
    [drawingCode]: reads('Demo_Drawing'),
    [modelCode]: reads('Demo_Model'),
    Demo_Model_View_For_Mobile: reads('Demo_Model_View'),
  },
};
