import '#/platform/testing/browserStorage';
import { screen } from '@testing-library/react-native';
import { storage } from '#/core/session';
import { on } from '#/platform/events';
import * as plans from '#/services/plans';
import { renderOverlays } from '#/widgets/overlay/testHelpers';
import NodeStepPage from './NodeStepPage';

test('if a colleague has reported on a node first, the pages below load it again on return', async () => {
  jest.spyOn(storage, 'getMemberId').mockReturnValue('41');
  const item: plans.PlanNode = { id: 701, planId: 601, feedbackUserId: 41, executeStateForProject: 'NOT_STARTED' };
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
  expect(reload).toHaveBeenCalledTimes(1);
});
