/*
 * Draws the card of a to-do, presses its delete button and checks the request that is passed on
 * for sending. It runs once for a safety record and once for a statistic record, whose cards are
 * found in different ways.
 */
import '#/platform/testing/browserStorage';
import { fireEvent, render, screen, waitFor } from '@testing-library/react-native';
import { Provider } from 'react-redux';
import { combineReducers, legacy_createStore as createStore } from 'redux';
import * as lookup from '#/core/lookup';
import { storage } from '#/core/session';
import { moduleDataReducer } from '#/core/state';
import { SafetyListItem } from '#/pages/safety/billPages';
import { TO_DO_TYPE_SAFETY, TO_DO_TYPE_STATISTIC, type ToDoItem } from '#/records/todo';
import { billSlots } from '#/services/bills';
import { ActionModal } from '#/widgets/dialogs/ActionModal';
import { ToDoCell } from './ToDoCell';

/**
 * The source is JSON text. Both bills carry it, but only the safety case expects a notice about
 * problem 800.
 */
const outsideProblem = { sourceModuleCode: 'outside', sourceExtData: '{"id":800}' };

test.each([
  [TO_DO_TYPE_SAFETY, 'inspection', { notice: { problem: { id: 800, now: 'deleted' } } }],
  [TO_DO_TYPE_STATISTIC, 'qualityInspections', {}],
])(
  'a deletion in the list of to-dos can wait for a network, and concerns what the record was made from: %s',
  async (toDoType, inspectionType, more) => {
    storage.saveProject('2001', '滨江花园一期');
    storage.saveTenant('41');
    for (const target of ['Safety_Check', 'Tellan_Project_Inspection_Quality_Check']) {
      storage.setActionRights(target, ['DeleteAll'], false);
    }
    storage.setActionRights('Safety_Rectification', ['ModifyGrant'], false);
    storage.setActionRights('Tellan_Project_Inspection_Quality_Rectification', ['ModifySelf'], false);
    jest.spyOn(lookup, 'findViewByKey').mockReturnValue(SafetyListItem);
    // Confirms the dialog at once, so a press on the button goes straight on to the deletion.
    jest
      .spyOn(ActionModal, 'alertConfirm')
      .mockImplementation((_title, _text, _cancel, confirm) => confirm?.onPress?.());
    // Answers as if the deletion had been queued, so no request leaves the test.
    const wait = jest.spyOn(billSlots, 'sendOrQueue').mockResolvedValue({ data: {}, isQueued: true });

    const bill = { id: 9001, inspectionType, qcState: 'unrectified', responsibleUserId: 41, ...outsideProblem };
    render(
      <Provider store={createStore(combineReducers({ moduleDataReducer }))}>
        <ToDoCell item={{ ...bill, toDoType } as unknown as ToDoItem} />
      </Provider>,
    );
    fireEvent.press(screen.getByText('删除'), { preventDefault: () => undefined });
    await waitFor(() => expect(wait).toHaveBeenCalled());
    // Only the listed properties are compared, so the second case does not prove that a notice is
    // absent.
    expect(wait.mock.calls[0]?.[0]).toMatchObject({ method: 'DELETE', formId: 9001, ...more });
  },
);
