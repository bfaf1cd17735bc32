/*
 * Checks that a form already sent from the device takes the review step off its record's card in
 * offline mode. Two records that differ only in their id are drawn one after the other.
 */
import '#/platform/testing/browserStorage';
import { render, screen } from '@testing-library/react-native';
import { RightsSet, storage } from '#/core/session';
import { projectQueues, TaskItemStates, type TodoTask } from '#/offline/projectQueues';
import { PATROL } from '#/services/patrols';
import { setOfflineModal } from '#/transport/network/connection';
import { GroupListCellView } from './GroupListCellView';

test('in offline mode, the card of a patrol whose form was already sent offers no further step', () => {
  jest.spyOn(storage, 'getMemberId').mockReturnValue('41');
  jest.spyOn(storage, 'loadAuthority').mockReturnValue(new RightsSet(['ModifySelf']));
  setOfflineModal(true);
  const { taskItems } = projectQueues().taskDataTask;
  const card = (id: number) => {
    // No reviewers are named, so the review falls to the creator, who is the current member.
    const record = { id, inspectionType: 'qualityInspections', qcState: 'unreviewed', creatorId: 41 };
    const { unmount } = render(<GroupListCellView item={{ key: String(id), value: record as never }} index={0} />);
    const steps = screen.queryAllByText('复查').length;
    unmount();
    return steps;
  };
  // Only 7002 is queued. Card 7001 shows that the step would otherwise be offered.
  taskItems.push({ formId: 7002, dataType: PATROL, state: TaskItemStates.synchronized } as TodoTask);
  expect([card(7001), card(7002)]).toEqual([1, 0]);
});
