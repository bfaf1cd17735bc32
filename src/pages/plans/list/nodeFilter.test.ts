/*
 * Checks the matching rules of the filter against one started node, and that new choices leave the
 * existing ones intact.
 */
import type { PlanNode } from '#/services/plans';
import { addChoices, isFilterValidItem, loadFilterData } from './nodeFilter';

/**
 * Text without a zone is read as local time, like the day bounds of the filter, so the results do
 * not depend on the machine's zone.
 */
const at = (text: string) => new Date(text).getTime();
const node: PlanNode = {
  id: 1,
  nodeLevel: '一级节点',
  executeStateForProject: 'ON_SCHEDULE_START',
  actualStartDate: at('2027-01-05T18:00:00'),
};
/**
 * Earlier in the day than the node's start at 18:00, so as an end date it passes only if the bound
 * is moved to the end of the day.
 */
const day = at('2027-01-05T09:00:00');
const nextDay = at('2027-01-06T00:00:00');

test.each([
  ['nothing chosen', {}, true],
  ['one of two levels', { nodeLevelFilters: ['一级节点', '二级节点'] }, true],
  ['another level', { nodeLevelFilters: ['二级节点'] }, false],
  ['the whole of the last day', { actualStartDate: day, actualEndDate: day }, true],
  ['later days', { actualStartDate: nextDay }, false],
  ['an end for a date that is not there', { plannedEndDate: nextDay }, false],
])('%s', (_name, filter, passes) => expect(isFilterValidItem(node, filter)).toBe(passes));

test('a person who appears in the list later can be chosen, and earlier choices stay selected', () => {
  const filter = loadFilterData([{ ...node, responsibleUserName: '李工' }]);
  const people = () => filter.groups.find(({ key }) => key === 'responsibleUserNameFilters')?.items ?? [];
  // Marks the existing object, so replacing it with a fresh choice would lose the mark.
  Object.assign(people()[0] ?? {}, { selected: true });
  addChoices(filter, [
    { ...node, responsibleUserName: '王监' },
    { ...node, responsibleUserName: '李工' },
  ]);
  expect(people()).toMatchObject([{ value: '李工', selected: true }, { value: '王监' }]);
});
