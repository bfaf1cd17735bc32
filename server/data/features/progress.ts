/*
 * Adds the graphic progress page with four tabs: summaries by stage, building and floor, and the
 * records themselves. Each tab is a menu entry that names a module, and the module's extData says
 * which address and views to use. All four tabs open the same container page, so they differ only
 * through that data.
 */
import type { Feature } from '.';

/**
 * Used twice in the menu: by the parent entry 1902 and by its last tab, 1914.
 */
const code = 'Demo_Graphic_Record_For_Mobile';
const stageCode = 'Demo_Graphic_Stage_For_Mobile';
const buildingCode = 'Demo_Graphic_Building_For_Mobile';
const floorCode = 'Demo_Graphic_Floor_For_Mobile';

/**
 * The records use this address as it is, and each summary adds its own ending, such as
 * /statistic/{deptId}/graphicProgress/stageSummary. The braces remain in the text as a
 * placeholder.
 */
const baseUrl = '/statistic/{deptId}/graphicProgress';
/**
 * The type is needed because TypeScript would otherwise infer string[], which the module records
 * don't accept. All four modules share this one array.
 */
const levels: Feature['modules'][number]['levels'] = ['PROJECT'];

/**
 * The ids of the tabs, 1911 to 1914, are also those of their modules. The floor tab has no
 * headerBarView, and only the records have a floatBarView and a dataKey.
 */
export const feature: Feature = {
  modules: [
    {
      id: '1911',
      code: stageCode,
      name: '阶段汇总',
      levels,
      extData: {
        baseUrl: `${baseUrl}/stageSummary`,
        headerBarView: 'GraphicProgressStageSummaryFilterView',
        dataView: 'GraphicProgressStageSummaryView',
      },
    },
    {
      id: '1912',
      code: buildingCode,
      name: '单体汇总',
      levels,
      extData: {
        baseUrl: `${baseUrl}/buildingSummary`,
        headerBarView: 'GraphicProgressBuildingSummaryFilterView',
        dataView: 'GraphicProgressBuildingSummaryView',
      },
    },
    {
      id: '1913',
      code: floorCode,
      name: '楼层进度',
      levels,
      extData: { baseUrl: `${baseUrl}/floorSummary`, dataView: 'GraphicProgressStageSummary2View' },
    },
    {
      id: '1914',
      code,
      name: '填报记录',
      levels,
      extData: {
        baseUrl,
        viewType: 'GraphicProgressCellView',
        headerBarView: 'StageFilterBarView',
        floatBarView: 'GraphicProgressFormEntryView',
        dataKey: 'GraphicProgressList',
      },
    },
  ],
  menu: [
    ['1902', '1900', 'graphic', '形象进度', 'TopTabLayoutPage', { icon: 'icon_main_progress', moduleCode: code }],
    ['1911', '1902', 'graphic.stage', '阶段汇总', 'DataListContainerView', { moduleCode: stageCode }],
    ['1912', '1902', 'graphic.building', '单体汇总', 'DataListContainerView', { moduleCode: buildingCode }],
    ['1913', '1902', 'graphic.floor', '楼层进度', 'DataListContainerView', { moduleCode: floorCode }],
    ['1914', '1902', 'graphic.record', '填报记录', 'DataListContainerView', { moduleCode: code }],
  ],
};
