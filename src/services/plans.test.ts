/*
 * Loads the nodes of a period through a mocked list reply and checks that the trace inside a node
 * overrides its state and people.
 */
import '#/transport/testing/localServer';
import * as ask from '#/transport/ask';
import { getMonthWeekNodeList } from './plans';

test('a node of a month has the state and the people of its trace', async () => {
  const node = { id: 1, executeStateForProject: 'NOT_STARTED', responsiblePersonId: 41, feedbackUserId: 41 };
  const trace = { id: 7, executeStateForProject: 'DELAY_START', responsiblePersonId: 42 };
  jest.spyOn(ask, 'readList').mockResolvedValue([{ ...node, planTaskTraceInfoWithDetail: trace }]);
  const [shown] = await getMonthWeekNodeList({ projectId: 1, id: 2 });
  // The id stays 1, because withCurrentState sets the node's own id after spreading the trace.
  expect(shown).toMatchObject({ id: 1, traceId: 7, executeStateForProject: 'DELAY_START', responsiblePersonId: 42 });
  // The trace names no such person, so the one in the plan is outdated.
  expect(shown?.feedbackUserId).toBeUndefined();
});
