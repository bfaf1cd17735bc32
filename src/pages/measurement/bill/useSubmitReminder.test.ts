/*
 * Plays a user who measures and submits a bill while offline, then corrects it from the queue, and
 * counts how often leaving raises a question. The code under test runs for real against a local
 * server; only the dialog and the navigation are faked. The order of the steps matters, because
 * each call of leave() judges the state that the step before it left in the queue. The question is
 * expected once, between the correction and the second submission.
 */
import { renderHook, waitFor } from '@testing-library/react-native';
import { clientAndServer } from '#/transport/testing/localServer';

/**
 * All modules are merged into one client object. Assigning to client itself would not reach the
 * modules, so the setup below changes the slot objects that they share.
 */
const { server, client } = clientAndServer(() => ({
  ...(require('#/core/session') as typeof import('#/core/session')),
  ...(require('#/offline/bills') as typeof import('#/offline/bills')),
  ...(require('#/offline/projectQueues') as typeof import('#/offline/projectQueues')),
  ...(require('#/offline/storedReplies') as typeof import('#/offline/storedReplies')),
  ...(require('#/offline/waitingForms') as typeof import('#/offline/waitingForms')),
  ...(require('#/services/bills') as typeof import('#/services/bills')),
  ...(require('#/transport/request') as typeof import('#/transport/request')),
  ...(require('#/transport/network/connection') as typeof import('#/transport/network/connection')),
  ...(require('#/widgets/dialogs/ActionModal') as typeof import('#/widgets/dialogs/ActionModal')),
  ...(require('#/widgets/overlay/Toast') as typeof import('#/widgets/overlay/Toast')),
  ...(require('../record/saveItem') as typeof import('../record/saveItem')),
  ...(require('./billActions') as typeof import('./billActions')),
  ...(require('./loadBill') as typeof import('./loadBill')),
  ...(require('./useMeasurement') as typeof import('./useMeasurement')),
  ...(require('./useSubmitReminder') as typeof import('./useSubmitReminder')),
}));

afterAll(() => client.Toast.hide());

test('a user who corrects a submitted measurement in the queue is asked before he leaves it as a draft', async () => {
  const { storage, loadBill, saveItem, submitBill, ActionModal } = client;
  Object.assign(client.requestSlots, client.offlineAnswers);
  client.billSlots.sendOrQueue = client.sendOrQueue;
  client.answerFromBills();
  storage.saveLoginToken(await server.login('zhangjian'), '9031');
  storage.saveLastTenant('101');
  storage.savePortalType(storage.project);
  storage.saveProject(2001, '');
  const page = await (await server.as('zhangjian'))('/measurement/2001/measurementInventory/all?qcState=staged');
  const id = page.json<{ content: { id: number }[] }>().content[0]?.id ?? 0;
  // This hook stays mounted for the whole test and loads the bill, which savedBill must return
  // before measure can find any items.
  const { result } = renderHook(() => client.useMeasurement(id));
  await waitFor(() => expect(result.current.bill).toBeDefined());

  client.setOfflineModal(true);
  const measure = async () => {
    // Reads the items afresh on each call, so the second round starts from the bill as it stands
    // after the first submission.
    const { items = [] } = client.savedBill(id) ?? {};
    for (const item of items) await saveItem(id, items, { ...item, isOk: true });
  };
  const submit = async () => {
    const bill = await loadBill('2001', id);
    // If no bill was loaded, the expression is undefined and not true, so the expectation fails in
    // that case too.
    expect(bill && (await submitBill(bill))).toBe(true);
  };
  await measure();
  await submit();

  // The key must be taken after the first submission, when the task is in the queue. The hook
  // looks its task up by this key.
  const [{ id: submitKey } = { id: '' }] = client.projectQueues().formDataTask.taskItems;
  // The dialog is replaced by a spy, so nothing waits for an answer and its calls can be counted.
  const asked = jest.spyOn(ActionModal, 'alert').mockReturnValue(undefined as never);
  const addListener = jest.fn((_event: string, _listener: (event: object) => void) => jest.fn());
  const leave = () => {
    // The hook may register its listener again when it renders, so the latest beforeRemove
    // listener is the one to call.
    const [, close] = addListener.mock.calls.findLast(([event]) => event === 'beforeRemove') ?? [];
    close?.({ data: { action: { type: 'GO_BACK' } }, preventDefault: jest.fn() });
  };
  // Mounted while the task is submitted and not a draft, so a later change to a draft counts as
  // unexpected.
  renderHook(() => client.useSubmitReminder(id, { addListener } as never, { submitKey, values: {} }));
  await waitFor(() => expect(client.savedBill(id)).toBeDefined());
  leave();
  expect(asked).not.toHaveBeenCalled();
  // Saving readings again turns the submitted task back into a draft, which is what makes the next
  // attempt to leave ask.
  await measure();
  leave();
  expect(asked).toHaveBeenCalledTimes(1);
  await submit();
  leave();
  // The count is still 1 because the second submission ended the draft, so this attempt to leave
  // added no question.
  expect(asked).toHaveBeenCalledTimes(1);
});
