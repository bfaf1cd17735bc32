import { dictionaries } from '../data/dictionaries';
import { get } from '../router';

/** Stages of construction below their groups. */
const stages = [
  { id: 1, name: '基础', parentId: null },
  { id: 2, name: '土方开挖', parentId: 1 },
  { id: 3, name: '底板浇筑', parentId: 1 },
  { id: 4, name: '主体', parentId: null },
  { id: 5, name: '墙柱', parentId: 4 },
];

const flows = [
  { id: 1, name: '一级审批', formId: 1, processDefinitionId: 'p1', formName: '一级审批' },
  { id: 2, name: '二级审批', formId: 2, processDefinitionId: 'p2', formName: '二级审批' },
];

/** What only forms choose from. */
export const routes = [
  get('/statistic/graphicProgress/inspectionTypes', () => stages),
  get('/flow-app/v4/flow-definitions/query-for-start', (context) => {
    const formId = context.query('formId');
    // Plans name the form that their approval fills in.
    if (!formId.includes('_Plan_')) return flows;
    return [{ id: 'fd1', name: '节点审批', formId, formName: '节点审批', processDefinitionId: 'pd1' }];
  }),
  get('/quality/qualityInspectionOtherBuilding', ({ state }) => state.of(dictionaries).QualityInspectionPositionDict2),
  get('/quality/photoExampleSetting/byCode', ({ request }) => ({
    files: [{ url: `${request.origin}/files/ob-1` }],
  })),
];
