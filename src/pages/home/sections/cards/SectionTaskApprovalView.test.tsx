/*
 * Checks that the card recounts on the list event only while it belongs to its own project. The
 * counting is replaced by a stub, so the shown number reveals whether a recount took place.
 */
import '#/platform/testing/browserStorage';
import { NavigationContext } from '@react-navigation/native';
import { act, render, screen } from '@testing-library/react-native';
import { emit } from '#/platform/events';
import { InOwnProject } from '#/platform/inOwnProject';
import { SectionTaskApprovalView } from './SectionTaskApprovalView';
import * as waitingTasks from './waitingTasks';

test('the number of to-dos stays that of its project while a message about another one is open above', async () => {
  const count = jest.spyOn(waitingTasks, 'countTasks').mockResolvedValue(4);
  const navigation = { isFocused: () => true, addListener: () => jest.fn() };
  const card = (isInOwnProject: boolean) => (
    <NavigationContext value={navigation as never}>
      <InOwnProject value={isInOwnProject}>
        <SectionTaskApprovalView menuItem={{ children: [] } as never} navigation={navigation as never} />
      </InOwnProject>
    </NavigationContext>
  );
  render(card(true));
  await screen.findByText('4项');
  // A rerender keeps the mounted card and its state, so the 4 must survive. The stub now answers
  // 9, which would appear if the event caused a count.
  screen.rerender(card(false));
  count.mockResolvedValue(9);
  await act(async () => emit('TASK_APPROVAL_LIST_MAIN'));
  screen.getByText('4项');
  // Back in its own project, the same event must lead to the 9.
  screen.rerender(card(true));
  await act(async () => emit('TASK_APPROVAL_LIST_MAIN'));
  screen.getByText('9项');
});
