/*
 * Returns approval flows, inspection positions and an example photo without changing any data.
 */
import { dictionaries } from '../data/dictionaries';
import { fileAddress } from '../files';
import { get } from '../router';

const flows = [
  { id: 1, name: '一级审批', formId: 1, processDefinitionId: 'p1', formName: '一级审批' },
  { id: 2, name: '二级审批', formId: 2, processDefinitionId: 'p2', formName: '二级审批' },
];

/** Choices that only forms need. */
export const routes = [
  get('/flow-app/v4/flow-definitions/query-for-start', (context) => {
    // An id such as 'A_Plan_1' gets a single flow that carries this id as its formId, while an id
    // without '_Plan_' gets the general flows above.
    const formId = context.query('formId');
    // Plans specify the form for their approval.
    if (!formId.includes('_Plan_')) return flows;
    return [{ id: 'fd1', name: '节点审批', formId, formName: '节点审批', processDefinitionId: 'pd1' }];
  }),
  get('/quality/qualityInspectionOtherBuilding', ({ state }) => state.of(dictionaries).QualityInspectionPositionDict2),
  get('/quality/photoExampleSetting/byCode', (context) => ({ files: [{ url: fileAddress(context, 'ob-1') }] })),
];
