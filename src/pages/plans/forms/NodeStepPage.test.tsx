/*
 * Renders the report page with mocked plan services and checks what happens when the loaded node
 * no longer fits the form. One test covers a report that somebody else made first, the other a
 * kept draft whose round is over. Both pass a minimal `navigation` with just the two functions
 * given there.
 */
import '#/platform/testing/browserStorage';
import { screen } from '@testing-library/react-native';
import { storage } from '#/core/session';
import { on } from '#/platform/events';
import { saveData } from '#/platform/storage/interruptedForm';
import * as plans from '#/services/plans';
import { renderOverlays } from '#/widgets/overlay/testHelpers';
import NodeStepPage from './NodeStepPage';

test('if a colleague has reported on a node first, the pages below load it again on return', async () => {
  jest.spyOn(storage, 'getMemberId').mockReturnValue('41');
  const item: plans.PlanNode = { id: 701, planId: 601, feedbackUserId: 41, executeStateForProject: 'NOT_STARTED' };
  // The page is opened with a node that has not started, but the service returns one that has.
  // `isDue` then fails, and the page shows the state of the node instead of accepting a report.
  const now: plans.PlanNode = { ...item, actualStartDate: 1, executeStateForProject: 'ON_SCHEDULE_START' };
  jest.spyOn(plans, 'getNodeDetail').mockResolvedValue(now);
  jest.spyOn(plans, 'getProcessFeedbackReasons').mockResolvedValue([]);
  const reload = jest.fn();
  on('UPDATE_PROCESS_LIST', reload);
  const navigation = { addListener: () => () => undefined, getState: () => ({ routes: [] }) } as never;
  const route = { key: 'start', name: 'NodeStartPage', params: { item } };
  const page = renderOverlays(undefined, <NodeStepPage navigation={navigation} route={route} />);
  expect(await screen.findByText('该单据已更新为“进行中”，无需再提交')).toBeTruthy();
  page.unmount();
  // Counted after unmounting, so the test requires exactly one event for the whole visit.
  expect(reload).toHaveBeenCalledTimes(1);
});

test('an interrupted answer to a warning that the auditor has sent back is not taken for the next one', async () => {
  jest.spyOn(storage, 'getMemberId').mockReturnValue('41');
  const warning = { warningType: 'Interim', operationType: '填报' } as const;
  const item: plans.PlanNode = { id: 701, planId: 601, traceId: 801, feedbackUserId: 41, ...warning };
  jest.spyOn(plans, 'getNodeDetail').mockResolvedValue(item);
  jest.spyOn(plans, 'getProcessFeedbackReasons').mockResolvedValue([]);
  // Gives the records the ids 1 and 2: first the answer, then its return by the auditor.
  // `loadReported` reads this history, and the round of the page follows from it.
  const answered = ['预计延期完成', '中期退回'].map((operateType, id) => ({ id: id + 1, operateType }));
  jest.spyOn(plans, 'getNodeHistory').mockResolvedValue(answered);
  const name = 'WarnHandlePage';
  const formData = { operateMsg: '协调泵车', '(words)': ['operateMsg'] };
  // The draft must be stored before rendering, and its `submitKey` must equal `keptForm` in the
  // route.
  await saveData({ pageData: { name }, navigationData: { item }, formData, about: item, submitKey: 'k1' });
  const navigation = { addListener: () => () => undefined, getState: () => ({ routes: [] }) } as never;
  const route = { key: 'answer', name, params: { item, isRecover: true, keptForm: 'k1' } };
  renderOverlays(undefined, <NodeStepPage navigation={navigation} route={route} />);
  expect(await screen.findByText('协调泵车')).toBeTruthy();
  // The typed words stay readable, but the submit button of the answer form is absent, so they
  // cannot be sent for the new round.
  expect(screen.queryByText('确定')).toBeNull();
});
