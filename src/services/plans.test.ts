import '#/transport/testing/localServer';
import * as ask from '#/transport/ask';
import { getMonthWeekNodeList } from './plans';

test('a node of a month is shown, filtered and reported on as its trace has it', async () => {
  const node = { id: 1, executeStateForProject: 'NOT_STARTED', responsiblePersonId: 41, feedbackUserId: 41 };
  const trace = { id: 7, executeStateForProject: 'DELAY_START', responsiblePersonId: 42 };
  jest.spyOn(ask, 'readList').mockResolvedValue([{ ...node, planTaskTraceInfoWithDetail: trace }]);
  const [shown] = await getMonthWeekNodeList({ projectId: 1, id: 2 });
  expect(shown).toMatchObject({ id: 1, traceId: 7, executeStateForProject: 'DELAY_START', responsiblePersonId: 42 });
  // He was replaced by nobody.
  expect(shown?.feedbackUserId).toBeUndefined();
});
