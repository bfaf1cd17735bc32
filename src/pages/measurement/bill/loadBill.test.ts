/*
 * Runs the client's bill functions against a local test server, to check what happens to readings
 * that are saved, queued or sent while the bill changes elsewhere. Most tests take a bill in a
 * certain state from the server, put a form into the queue or switch the client offline, and then
 * compare what `loadBill` or the server returns. The tests share one login, one server and one
 * queue, so their order matters, and several clear the queue before they begin.
 */
import type { MeasurementBill } from '#/services/measurement';
import { clientAndServer } from '#/transport/testing/localServer';

/**
 * The modules are required inside the callback, so this code loads them only when
 * `clientAndServer` calls it. All exports end up in one object; if two modules export the same
 * name, the later one wins.
 */
const { server, client } = clientAndServer(() => ({
  ...(require('#/core/session') as typeof import('#/core/session')),
  ...(require('#/offline/waitingForms') as typeof import('#/offline/waitingForms')),
  ...(require('./loadBill') as typeof import('./loadBill')),
  ...(require('./useMeasurement') as typeof import('./useMeasurement')),
  ...(require('#/services/measurement') as typeof import('#/services/measurement')),
  ...(require('#/services/bills') as typeof import('#/services/bills')),
  ...(require('#/offline/projectQueues') as typeof import('#/offline/projectQueues')),
  ...(require('#/transport/network/connection') as typeof import('#/transport/network/connection')),
  ...(require('./keptReadings') as typeof import('./keptReadings')),
  ...(require('./sendMeasured') as typeof import('./sendMeasured')),
  ...(require('./billActions') as typeof import('./billActions')),
  ...(require('#/records') as typeof import('#/records')),
  ...(require('#/widgets/overlay/Toast') as typeof import('#/widgets/overlay/Toast')),
}));

afterAll(() => client.Toast.hide());

// The tenant and project must be stored before the first test. Project 2001 is also the one in the
// paths that the tests request directly.
beforeAll(async () => {
  const { storage, billSlots, sendOrQueue } = client;
  billSlots.sendOrQueue = sendOrQueue;
  storage.saveLoginToken(await server.login('zhangjian'), '9031');
  storage.saveLastTenant('101');
  storage.savePortalType(storage.project);
  storage.saveProject(2001, '');
});

test('a saved responsible person is in the open bill at once, so that no older data are submitted', async () => {
  const { saveChange, savedBill } = client;
  const page = await (await server.as('zhangjian'))('/measurement/2001/measurementInventory/all?qcState=staged');
  const id = page.json<{ content: { id: number }[] }>().content[0]?.id ?? 0;
  const settled = { needRectification: true, constructionCompanyId: 200, responsibleUserId: 41 };
  await saveChange(id, { stateInfo: { inspectionId: id, isOk: false, ...settled } });
  // `savedBill` is read without loading the bill again, so the new person must already be in what
  // `saveChange` left in the client.
  expect(savedBill(id)).toMatchObject(settled);
});

// Goes through three forms for one qualified bill: a different reading, an additional file, and
// finally exactly what the server has. Only the first two may be reported in `notTaken`.
test('unsent readings for a bill that was submitted by someone else are kept until the user deletes them', async () => {
  const { loadBill, loadWaitingForm, saveCacheForm, getMeasurementInventoryDetail } = client;
  const { formDataTask } = client.projectQueues();
  const page = await (await server.as('zhangjian'))('/measurement/2001/measurementInventory/all?qcState=qualified');
  const id = page.json<{ content: { id: number }[] }>().content[0]?.id ?? 0;
  const bill = (await getMeasurementInventoryDetail('2001', id))?.data;
  const [first] = bill?.inspectionInfo.items ?? [];
  if (!bill || !first) throw new Error('no measured bill');

  // The `submitKey` is also the id under which the queue finds the form below, so all three calls
  // use the same one.
  const keep = (record: object) =>
    saveCacheForm({
      url: `/measurement/2001/measurementInspection/${id}`,
      method: 'PUT',
      body: { records: [record] },
      submitKey: 'readings',
      formId: id,
      dataType: 'measurement',
      isDraft: true,
    });
  await keep({ ...first, measurementRecords: [{ areaRecords: [{ measureValues: [{ index: 0, value: '77' }] }] }] });
  expect((await loadBill('2001', id))?.notTaken).toMatchObject([{ itemId: first.itemId }]);
  expect(await loadWaitingForm(id)).toBeDefined();
  // The readings are the server's own here. The additional file alone must be enough to keep the
  // form.
  await keep({ ...first, files: [...(first.files ?? []), { objectId: 'ob-1', name: '裂缝.png' }] });
  expect((await loadBill('2001', id))?.notTaken).toMatchObject([{ files: [{ name: '裂缝.png' }] }]);

  // Readings that the server has already stored are removed from the queue, even if its reply was lost.
  await keep(first);
  // The delay keeps the request running long enough for `loadBill` to be called in the middle of
  // it.
  await server.delay(`/measurement/2001/measurementInspection/${id}`, 500, { method: 'PUT' });
  await formDataTask.startTask({ id: 'readings' });
  // Each turn gives the event loop a chance to go on; a loop without `await` would block the queue
  // forever.
  while (formDataTask.findTask('readings')?.taskItemState !== client.TaskItemStates.running)
    await new Promise(setImmediate);
  expect(await loadBill('2001', id)).toMatchObject({ inspectionInfo: { id } });
  while (formDataTask.isRunning) await new Promise(setImmediate);
  // The bill has to be loaded again after the queue has stopped, because the load before happened
  // while the form was still being sent.
  expect((await loadBill('2001', id))?.notTaken).toBeUndefined();
  expect(await loadWaitingForm(id)).toBeUndefined();
});

test('unsent readings of a review are kept and shown if someone else sets the bill as qualified', async () => {
  const { loadBill, saveCacheForm, getMeasurementInventoryDetail, projectQueues } = client;
  const ask = await server.as('zhangjian');
  const page = await ask('/measurement/2001/measurementInventory/all?qcState=unreviewed');
  const id = page.json<{ content: { id: number }[] }>().content[0]?.id ?? 0;
  const [first] = (await getMeasurementInventoryDetail('2001', id))?.data.inspectionInfo.items ?? [];
  const form = {
    url: '/measurement/2001/measurementReviews',
    method: 'POST',
    body: { baseInfo: { inspectionId: id, rectificationId: 1 }, records: [first] },
    formId: id,
    dataType: 'measurement',
    isDraft: true,
  };
  await saveCacheForm(form);
  // The bill still waits for a review, so the draft fits its state and nothing is reported. The
  // same form is reported below, once the state has changed.
  expect((await loadBill('2001', id))?.notTaken).toBeUndefined();
  // The other user's request goes straight to the server, so the client learns of the new state
  // only from the next `loadBill`.
  const manager = await server.as('zhanggong');
  const path = `/measurement/2001/measurementInspection/${id}/qualified`;
  expect((await manager(path, { method: 'PUT', body: {} })).status).toBe(200);
  expect((await loadBill('2001', id))?.notTaken).toMatchObject([{ itemId: first?.itemId }]);
  // The draft can no longer be used for this bill and would otherwise stay in the queue for the
  // following tests.
  await projectQueues().formDataTask.clearTask();
});

test('a bill that was begun offline continues under its server id, with its unsent readings', async () => {
  const { createBill, saveChange, setOfflineModal, projectQueues, TaskItemStates, loadBill, readingsKey } = client;
  setOfflineModal(true);
  const about = { checkTypeCode: 'self', deptTypes: [{ code: 'own', name: '施工方' }], buildingId: 1 };
  const begun = await createBill({ ...about, items: [{ itemId: 707, itemName: '垂直度' }] }, 'begun');
  if (!begun) throw new Error('nothing begun');
  // Taken while the bill has only its local id, to compare it with the key made from the server id
  // later.
  const key = readingsKey(begun, 707);
  setOfflineModal(false);
  const { formDataTask } = projectQueues();
  // The callback can also be called without a message. The promise waits for the first call that
  // has one.
  await new Promise((done) => {
    formDataTask.startAllTask(TaskItemStates.formPending, (_ok, message) => message && done(message));
  });

  // The bill is requested by its local id but must come back with the number from the server.
  // `readingsKey` translates that number back, so both keys are equal and kept readings are still
  // found.
  const { id = '' } = (await loadBill('2001', begun))?.inspectionInfo ?? {};
  expect([id, readingsKey(id, 707)]).toEqual([expect.any(Number), key]);
  // The page may still hold the local id. The request must nevertheless use the server id, in its
  // path as well as in the state and in each record.
  await saveChange(begun, { stateInfo: { isOk: true }, records: [{ itemId: 707, isOk: true }] });
  // Earlier tests have sent PUT requests too, so only the newest one counts.
  const { path, body } = (await server.requests()).findLast(({ method }) => method === 'PUT') ?? {};
  expect(path).toMatch(new RegExp(`/${id}$`));
  expect(JSON.parse(body ?? '')).toMatchObject({ stateInfo: { inspectionId: id }, records: [{ inspectionId: id }] });
});

// While the deletion is queued, `removeBill` leaves the form with the readings alone. That is why
// they can return here.
test('readings that wait for a network return with their bill when its deletion is undone', async () => {
  const { saveChange, setOfflineModal, removalOfDraft, waitingActions, loadBill, projectQueues } = client;
  const page = await (await server.as('zhangjian'))('/measurement/2001/measurementInventory/all?qcState=staged');
  const id = page.json<{ content: { id: number }[] }>().content[0]?.id ?? 0;
  const { inspectionInfo } = (await loadBill('2001', id)) ?? {};
  const [item] = inspectionInfo?.items ?? [];
  if (!inspectionInfo || !item) throw new Error('nothing to measure');
  const measured = { ...item, isOk: false, measurementRecords: [{ isOk: false, areaRecords: [] }] };

  setOfflineModal(true);
  await saveChange(id, { records: [measured] });
  // `onPress` is called directly, without the question. `done` is called only if the removal
  // succeeded, and a queued deletion counts as success; after a failure the test would run into
  // its timeout.
  await new Promise<void>((done) => removalOfDraft(inspectionInfo, done).onPress());
  const { formDataTask } = projectQueues();
  const isDeletion = () => formDataTask.taskItems.some(({ method }) => method === 'DELETE');
  expect(isDeletion()).toBe(true);
  // The first action offered for the waiting bill takes the deletion back. The loop below waits
  // until the DELETE has left the queue.
  waitingActions('measurement', id)?.[0]?.onPress();
  while (isDeletion()) await new Promise(setImmediate);
  setOfflineModal(false);
  expect((await loadBill('2001', id))?.inspectionInfo.items).toContainEqual(expect.objectContaining(measured));
});

// Has no `expect`: it passes if the removal calls `done` although a PUT for the same bill is still
// running.
test('a bill can be deleted while its readings are being sent', async () => {
  const { saveCacheForm, removalOfDraft, loadBill, projectQueues, TaskItemStates } = client;
  const { formDataTask } = projectQueues();
  await formDataTask.clearTask();
  const page = await (await server.as('zhangjian'))('/measurement/2001/measurementInventory/all?qcState=staged');
  const id = page.json<{ content: { id: number }[] }>().content[0]?.id ?? 0;
  // The bill is loaded before the form is queued, so the form contains the same items as the
  // server.
  const { inspectionInfo } = (await loadBill('2001', id)) ?? {};
  if (!inspectionInfo) throw new Error('nothing to measure');
  const url = `/measurement/2001/measurementInspection/${id}`;
  const readings = { url, method: 'PUT', body: { records: inspectionInfo.items }, formId: id, isDraft: true } as const;
  await saveCacheForm({ ...readings, submitKey: 'sending', dataType: 'measurement' });
  await server.delay(url, 500, { method: 'PUT' });
  await formDataTask.startTask({ id: 'sending' });
  while (formDataTask.findTask('sending')?.taskItemState !== TaskItemStates.running) await new Promise(setImmediate);
  await new Promise<void>((done) => removalOfDraft(inspectionInfo, done).onPress());
  // Lets the delayed request finish, so that it doesn't reach into the next test.
  while (formDataTask.isRunning) await new Promise(setImmediate);
});

test('the next reading of a bill can be saved while earlier ones are being sent', async () => {
  const { saveChange, setOfflineModal, projectQueues, TaskItemStates } = client;
  const { formDataTask } = projectQueues();
  await formDataTask.clearTask();
  const ask = await server.as('zhangjian');
  const page = await ask('/measurement/2001/measurementInventory/all?qcState=staged');
  const id = page.json<{ content: { id: number }[] }>().content[0]?.id ?? 0;
  // Asks the server directly, because the client's own view could already contain readings that
  // haven't arrived yet.
  const detail = async () =>
    (await ask(`/measurement/2001/measurementInventory/${id}/detail`)).json<MeasurementBill>().inspectionInfo.items;
  const [first] = (await detail()) ?? [];
  const save = (isOk: boolean) => saveChange(id, { records: [{ itemId: first?.itemId ?? 0, isOk }] });
  // Three saves of one item follow: the first is made online, the second waits in the queue, and
  // the third is made while the second is being sent.
  await save(false);
  setOfflineModal(true);
  await save(false);
  setOfflineModal(false);
  await server.delay('/measurement/2001/measurementInspection/:id', 300, { method: 'PUT' });
  await formDataTask.startAllTask(TaskItemStates.formPending);
  // Although the client is online again, the third save has to queue behind the running one. Sent
  // at once, it could be overtaken by the older reading.
  expect(await save(true)).toMatchObject({ isQueued: true });
  while (formDataTask.isRunning) await new Promise(setImmediate);
  // A second run is started for the reading that was queued during the first.
  await new Promise((done) => {
    formDataTask.startAllTask(TaskItemStates.formPending, (_ok, message) => message && done(message));
  });
  // The last save was the only one with `isOk: true`, so finding it proves that the older readings
  // didn't replace it.
  expect(await detail()).toContainEqual(expect.objectContaining({ itemId: first?.itemId, isOk: true }));
});

// The flag decides only how the bill is begun. In both cases the item is removed and the bill
// submitted offline.
test.each([
  ['offline', true],
  ['online', false],
])('a measurement begun %s can be submitted offline without an item that was removed', async (_, isOffline) => {
  const { createBill, saveChange, setOfflineModal, loadBill, submitBill, projectQueues, TaskItemStates } = client;
  const { formDataTask } = projectQueues();
  await formDataTask.clearTask();
  const place = { checkTypeCode: 'self', deptTypes: [{ code: 'own', name: '施工方' }], buildingId: 1 };
  const [unfinished, finished] = [{ itemId: 707 }, { itemId: 708 }];
  setOfflineModal(isOffline);
  // The key contains the flag, so the second case doesn't repeat the key of the first.
  const begun = (await createBill({ ...place, items: [unfinished, finished] }, `removed-${isOffline}`)) ?? 0;
  // With `isOk: null` this item has no result yet. If it were still in the bill at the end, the
  // bill could not count as completely measured.
  await saveChange(begun, { records: [{ ...unfinished, isOk: null }] });
  setOfflineModal(true);
  // The new list of items replaces the old one, so 707 is removed by leaving it out.
  await saveChange(begun, { baseInfo: { ...place, items: [finished] } });
  await saveChange(begun, { records: [{ ...finished, isOk: true }] });
  setOfflineModal(false);
  const bill = await loadBill('2001', begun);
  setOfflineModal(true);
  // A missing bill fails here too, because `undefined` isn't `true`.
  expect(bill && (await submitBill(bill))).toBe(true);
  setOfflineModal(false);
  await new Promise((done) => {
    formDataTask.startAllTask(TaskItemStates.formPending, (_ok, message) => message && done(message));
  });
  // The array must match in length as well: creation, changes and submission may leave just one
  // entry, and it must have been sent.
  expect(formDataTask.taskItems).toMatchObject([{ taskItemState: TaskItemStates.synchronized }]);
});
