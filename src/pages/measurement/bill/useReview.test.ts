/*
 * Plays through the review of a measurement bill against a local server and checks which readings
 * survive as the network comes and goes. One client and one server serve all the tests, so login,
 * project, queue and begun reviews carry over, and the tests rely on their order. Readings are
 * saved with saveReviewItem, which leaves them in the queue in offline mode, and sendAll delivers
 * them. The results are read through useReview or asked from the server directly, past the client.
 * Requests made that way also play the part of other users and devices.
 */
import { renderHook, waitFor } from '@testing-library/react-native';
import type { MeasurementItemRecord } from '#/services/measurement';
import { clientAndServer } from '#/transport/testing/localServer';

/**
 * The modules are required inside the callback, so they are evaluated when the helper calls it.
 * Static imports would be evaluated before any code of this module runs, so the one at the top
 * names just a type.
 */
const { server, client } = clientAndServer(() => ({
  ...(require('#/core/session') as typeof import('#/core/session')),
  ...(require('#/offline/storedReplies') as typeof import('#/offline/storedReplies')),
  ...(require('#/transport/request') as typeof import('#/transport/request')),
  ...(require('#/transport/network/connection') as typeof import('#/transport/network/connection')),
  ...(require('#/offline/projectQueues') as typeof import('#/offline/projectQueues')),
  ...(require('./useReview') as typeof import('./useReview')),
  ...(require('./useMeasurement') as typeof import('./useMeasurement')),
  ...(require('../record/saveItem') as typeof import('../record/saveItem')),
  ...(require('#/offline/bills') as typeof import('#/offline/bills')),
  ...(require('#/offline/waitingForms') as typeof import('#/offline/waitingForms')),
  ...(require('#/services/bills') as typeof import('#/services/bills')),
  ...(require('#/services/measurement') as typeof import('#/services/measurement')),
}));

// The login and the project chosen here also serve the tests below, which don't set them again.
test('a review can be started in offline mode', async () => {
  const { storage, requestSlots, offlineAnswers, setOfflineModal, useMeasurement, useReview } = client;
  Object.assign(requestSlots, offlineAnswers);
  storage.saveLoginToken(await server.login('zhangjian'), '9031');
  storage.saveLastTenant('101');
  storage.savePortalType(storage.project);
  storage.saveProject(2001, '');
  const page = await (await server.as('zhangjian'))('/measurement/2001/measurementInventory/all?qcState=unreviewed');
  const id = page.json<{ content: { id: number }[] }>().content[0]?.id ?? 0;
  const online = renderHook(() => useMeasurement(id));
  // The bill has to be loaded before the network goes, because the review opened offline can show
  // just what the device has kept.
  await waitFor(() => expect(online.result.current.bill).toBeDefined());
  online.unmount();

  setOfflineModal(true);
  const { result } = renderHook(() => useReview(id));
  await waitFor(() => expect(result.current.records).toMatchObject([{ itemName: '垂直度' }]));
});

/**
 * toMatchObject ignores properties that are not named, such as the itemId, but compares the length
 * of arrays. An expectation of [measured] therefore also demands that there is exactly one item.
 */
const measured = { measurementRecords: [{ isOk: true, areaRecords: [] }] };

test('a review that was begun before the device has seen the rectification keeps its readings', async () => {
  const { billSlots, sendOrQueue, answerFromBills, setOfflineModal, useMeasurement, useReview, saveReviewItem } =
    client;
  billSlots.sendOrQueue = sendOrQueue;
  answerFromBills();
  // Copies are not updated, since that would go on after the test.
  billSlots.changed = async () => undefined;
  setOfflineModal(false);
  const page = await (await server.as('zhangjian'))('/measurement/2001/measurementInventory/all?qcState=unrectified');
  const id = page.json<{ content: { id: number }[] }>().content[0]?.id ?? 0;
  // The detail is loaded before the rectification is committed, so the device keeps a version of
  // the bill without it.
  const before = renderHook(() => useMeasurement(id));
  await waitFor(() => expect(before.result.current.bill).toBeDefined());
  before.unmount();
  const body = { inspectionId: id, description: '已打磨' };
  await (await server.as('ligong'))('/measurement/2001/measurementRectification/commit', { method: 'POST', body });
  // This renews the list but doesn't open the bill again, so the review below begins from the
  // older detail.
  await client.getMeasurementInventoryAll('2001');

  setOfflineModal(true);
  const offline = renderHook(() => useReview(id));
  await waitFor(() => expect(offline.result.current.records).toBeDefined());
  const [item] = offline.result.current.records ?? [];
  if (!item) throw new Error('nothing to measure');
  await saveReviewItem(offline.result.current, { ...item, ...measured }, 'review');
  offline.unmount();

  setOfflineModal(false);
  const online = renderHook(() => useReview(id));
  // The rectification is awaited first. Otherwise the readings could be checked against the bill
  // as it was before, and the test would prove nothing about the newer one.
  await waitFor(() => expect(online.result.current.bill?.progressInfos).toMatchObject([{ description: '已打磨' }]));
  await waitFor(() => expect(online.result.current.records).toBeDefined());
  expect(online.result.current.records).toMatchObject([measured]);
  online.unmount();
});

/**
 * Resolves at the first callback that has a message, whether or not the sending succeeded, so a
 * test has to check the outcome itself. Without such a message the promise stays open until the
 * test times out.
 */
const sendAll = async () => {
  const { formDataTask } = client.projectQueues();
  await new Promise((done) => {
    formDataTask.startAllTask(client.TaskItemStates.formPending, (_ok, message) => message && done(message));
  });
};

test('readings that were sent while there was a network for a moment are shown without it', async () => {
  const { projectQueues, setOfflineModal, keepReview, useReview } = client;
  // The queue still holds the form from the previous test, which went online without sending it.
  // Its formId leads to the same bill.
  const id = projectQueues().formDataTask.taskItems[0]?.formId ?? 0;
  await sendAll();
  setOfflineModal(true);
  keepReview(undefined);
  const { result } = renderHook(() => useReview(id));
  await waitFor(() => expect(result.current.records).toMatchObject([measured]));
  // The next reading is added to this review.
  expect(result.current.review?.id).toEqual(expect.any(Number));
});

/** Opens the last bill that waits for a review. */
const openReview = async () => {
  const ask = await server.as('zhangjian');
  const page = await ask('/measurement/2001/measurementInventory/all?qcState=unreviewed');
  // The tests that use this helper get the same bill as long as the list keeps its order, and they
  // build on the readings that earlier ones left there.
  const id = page.json<{ content: { id: number }[] }>().content.at(-1)?.id ?? 0;
  // Forgets the review held in memory, as a restart would, so that the hook has to load it again.
  client.keepReview(undefined);
  const { result, unmount } = renderHook(() => client.useReview(id));
  await waitFor(() => expect(result.current.records).toBeDefined());
  return { ask, id, result, unmount };
};

test('a review that was begun on another device keeps its readings when this one sends its own', async () => {
  client.setOfflineModal(false);
  const { ask, id, result, unmount } = await openReview();
  const [first, second] = [{ itemId: 701 }, { itemId: 702 }];
  client.setOfflineModal(true);
  // The item list is replaced so that both devices work on items 701 and 702. This device measures
  // 702, the other one 701.
  await client.saveReviewItem({ ...result.current, records: [first, second] }, { ...second, ...measured }, 'own');
  unmount();
  const body = { baseInfo: { inspectionId: id }, records: [{ ...first, ...measured }, second] };
  // The other device's review must exist before sendAll runs, so that the queued form meets a
  // review that has already begun.
  expect((await ask('/measurement/2001/measurementReviews', { method: 'POST', body })).status).toBe(200);
  // Offline mode is still on, but it doesn't hold back sendAll: the server's answer below contains
  // the reading.
  await sendAll();
  const begun = await ask(`/measurement/2001/measurementReviews/staged?inspectionId=${id}`);
  const { id: isReviewRecord } = begun.json<{ id: number }>();
  // Item 702 must carry the id of the review found on the server, which shows that the reading
  // joined that review.
  expect(begun.json()).toMatchObject({ items: [measured, { ...measured, isReviewRecord }] });
});

test('readings that were sent since the server returned the review are shown after a restart offline', async () => {
  client.setOfflineModal(false);
  (await openReview()).unmount();
  client.setOfflineModal(true);
  const { result, unmount } = await openReview();
  const again = { itemId: 701, measurementRecords: [{ isOk: false, areaRecords: [] }] };
  await client.saveReviewItem(result.current, again, 'again');
  unmount();
  await sendAll();
  // Item 701 has the new reading, while 702 still has the one from the previous test.
  expect((await openReview()).result.current.records).toMatchObject([again, measured]);
});

test('a reading that the server has stored is shown again if the network is lost right after it', async () => {
  client.setOfflineModal(false);
  const { result, unmount } = await openReview();
  const last = { itemId: 702, measurementRecords: [{ isOk: false, areaRecords: [] }] };
  await client.saveReviewItem(result.current, last, 'last');
  unmount();
  client.setOfflineModal(true);
  // The position and the other items don't matter here, just that item 702 has its last reading.
  expect((await openReview()).result.current.records).toContainEqual(expect.objectContaining(last));
});

test.each([
  ['while this page was open', false],
  ['while readings of this device were waiting', true],
])('a review that was begun on another device %s keeps its readings when an item is saved here', async (_, waits) => {
  client.setOfflineModal(false);
  const items: MeasurementItemRecord[] = [701, 702, 703].map((itemId) => ({ itemId, isOk: null }));
  const [first = { itemId: 0 }, second = first, third = first] = items;
  const { ask, id, ...before } = await openReview();
  // Removes the review left by the earlier tests. The page is then opened again, so it knows of no
  // begun review when the other device starts one.
  await ask(`/measurement/2001/measurementReviews/${before.result.current.review?.id}`, { method: 'DELETE' });
  before.unmount();
  const { result, unmount } = await openReview();
  if (waits) {
    // The reading of 702 is queued and not sent, so it is still waiting when the other device
    // begins its review.
    client.setOfflineModal(true);
    await client.saveReviewItem({ ...result.current, records: items }, { ...second, ...measured }, 'waits');
    client.setOfflineModal(false);
  }
  const body = { baseInfo: { inspectionId: id }, records: [{ ...first, ...measured, isOk: true }, second, third] };
  await ask('/measurement/2001/measurementReviews', { method: 'POST', body });
  unmount();
  // Without waiting readings, the page keeps its outdated items, none of them measured. Otherwise
  // the review is opened afresh.
  const shown = waits ? (await openReview()).result.current : { ...result.current, records: items };
  await client.saveReviewItem(shown, { ...third, ...measured }, 'late');
  const begun = await ask(`/measurement/2001/measurementReviews/staged?inspectionId=${id}`);
  // Item 701 comes from the other device and 703 from the last save. Item 702 is measured just in
  // the case where its reading was waiting.
  expect(begun.json()).toMatchObject({ items: [{ ...measured, isOk: true }, waits ? measured : second, measured] });
});

test('a reading that was removed while there was no network stays removed when the next item is saved', async () => {
  client.setOfflineModal(true);
  const { id, ask, result, unmount } = await openReview();
  // An empty list of records is a change too. If it were taken for a missing reading, the server's
  // older reading of 701 would come back.
  await client.saveReviewItem(result.current, { itemId: 701, measurementRecords: [] }, 'removed');
  unmount();
  client.setOfflineModal(false);
  await client.saveReviewItem((await openReview()).result.current, { itemId: 703, ...measured }, 'next');
  const begun = await ask(`/measurement/2001/measurementReviews/staged?inspectionId=${id}`);
  // The previous test left all three items measured, so 702 still is, 703 is measured anew and 701
  // must stay empty.
  expect(begun.json()).toMatchObject({ items: [{ measurementRecords: [] }, measured, measured] });
});

test('a review whose sender has to log in again goes on waiting', async () => {
  const { storage, projectQueues, TaskItemStates, saveCacheForm } = client;
  client.setOfflineModal(false);
  const { formDataTask } = projectQueues();
  // Empties the queue, so that the check at the end finds this form alone.
  await formDataTask.clearTask();
  const staged = '/measurement/2001/measurementReviews/staged';
  const form = { url: '/measurement/2001/measurementReviews', method: 'POST', body: {}, begunAt: staged };
  await saveCacheForm({ ...form, dataType: 'measurement', formId: 1, isDraft: true });
  // The refusal is set on the address in begunAt, not on the one to which the form is posted.
  await server.fail(staged, { status: 401, body: { message: '登录已失效' } });
  // The login is remembered before the refused request and put back afterwards, because the next
  // test needs it.
  const [user, token] = [storage.getUserId(), storage.getLoginToken()];
  await sendAll();
  storage.saveLoginToken(token, user);
  expect(formDataTask.taskItems).toMatchObject([{ taskItemState: TaskItemStates.formPending }]);
});

test('a bill can be reviewed although its history has no rectification', async () => {
  client.setOfflineModal(false);
  const ask = await server.as('zhangjian');
  const page = await ask('/measurement/2001/measurementInventory/all?qcState=unreviewed');
  const id = page.json<{ content: { id: number }[] }>().content[1]?.id ?? 0;
  const detail = `/measurement/2001/measurementInventory/${id}/detail`;
  const body = { ...(await ask(detail)).json<object>(), progressInfos: null };
  // The altered answer has to last, since the bill is opened a second time below. Apart from the
  // missing history it is the server's real detail.
  await server.fail(detail, { status: 200, body, always: true });
  client.keepReview(undefined);
  const { result, unmount } = renderHook(() => client.useReview(id));
  await waitFor(() => expect(result.current.records).toBeDefined());
  const [item] = result.current.records ?? [];
  await client.saveReviewItem(result.current, { ...(item as MeasurementItemRecord), ...measured }, 'no rectification');
  unmount();
  client.keepReview(undefined);
  const again = renderHook(() => client.useReview(id));
  await waitFor(() => expect(again.result.current.records).toMatchObject([measured]));
});
