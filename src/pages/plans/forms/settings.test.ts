/*
 * Checks the day that the start form proposes for a node whose finish is already known.
 */
import '#/platform/testing/browserStorage';
import type { PlanNode } from '#/services/plans';
import { nodeSteps } from './settings';

test('the start of a node that was finished earlier is not proposed for a day after the finish', () => {
  const node: PlanNode = { id: 1, actualEndDate: new Date('2024-05-09').getTime() };
  const day = nodeSteps.NodeStartPage.fields(node, {}).find(({ dataKey }) => dataKey === 'day');
  // Converts the untouched initial value, so the expected text is what would be sent without any
  // input.
  expect(day?.convert?.(day.value, [], day)).toEqual({ day: '2024-05-09' });
});
