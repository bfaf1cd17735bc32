/*
 * Runs the offline store of bills against a local server, from downloading and listing to sending
 * what was written without a network. The tests share one server, which is reset before each of
 * them, while the client is started anew. A typical test downloads, goes offline, writes
 * something, goes online, sends the queue and then asks the server as another user what has
 * arrived. Faults are ordered from the server before the request that shall meet them. Where a
 * test has to wait for the queue, it polls it, since clearing bills throws while a download of
 * their kind is at work.
 */
import '#/platform/testing/browserStorage';
import { formatDate } from '#/core/date';
import { dayFromToday } from '#/core/days';
import { startServerForClient } from '#/transport/testing/localServer';
import { restarter } from '../testing/restart';

let server: Awaited<ReturnType<typeof startServerForClient>>;
let restart: () => ReturnType<ReturnType<typeof restarter>> &
  typeof import('./index') &
  typeof import('./downloads/BillStore');
let client: ReturnType<typeof restart>;
let storage: typeof import('#/core/session').storage;

beforeAll(async () => {
  server = await startServerForClient();
  const restartStore = restarter();
  // The modules are required inside the function, as an import at the top would bind one copy for
  // the whole file. The merged object gives the tests the index, the store of bills and what the
  // restart itself returns under one name.
  restart = () => ({
    ...restartStore(),
    ...(require('./index') as typeof import('./index')),
    ...(require('./downloads/BillStore') as typeof import('./downloads/BillStore')),
  });
  ({ storage } = require('#/core/session') as typeof import('#/core/session'));
});
afterAll(() => server.close());

beforeEach(async () => {
  await server.reset();
  client = restart();
  // The login needs the server that was just reset. The tests begin online in project 2001:
  // setOfflineState(true) means that the client is online, and false takes it offline, as the
  // table with both ways of being offline shows further down.
  storage.saveLoginToken(await server.login('zhangjian'), '9031');
  storage.saveLastTenant('101');
  storage.saveTenant('31');
  storage.saveProject(2001, '');
  storage.setOfflineState(true);
  client.answerFromBills();
});

const detailPath = '/quality/:projectId/qualityInventory/:id/detail';
/**
 * Counts requests that reached the server, including those that it answered with an error. Tests
 * compare two counts, as earlier downloads are in the total.
 */
const detailsAsked = async () =>
  (await server.requests()).filter(({ path }) => /qualityInventory\/\d+\/detail$/.test(path)).length;

/**
 * The default asks for unrectified inspections only. The fields in more come last and win, so
 * passing filter: undefined removes the default filter instead of keeping it.
 */
const job = (more: object = {}) => ({
  projectId: 2001,
  type: 'quality' as const,
  title: '质检单',
  subTitle: '',
  timeText: '',
  downloadTime: '',
  filter: { inspectionTypes: ['inspection'], qcState: ['unrectified'] },
  ...more,
});

/**
 * Resolves when no task runs and none is next. Yielding with setImmediate lets requests and timers
 * go on between two looks; a loop without it would block them. A task that failed does not keep it
 * waiting.
 */
const rested = async () => {
  const queue = await client.billJobs();
  while (queue.isRunning || queue.nextTask()) await new Promise(setImmediate);
  return queue;
};

/**
 * Nothing counts as needed, so no bill is kept. clearBills leaves paused jobs in the queue, as it
 * deletes only wanted ones, and clearTask takes those. Both work on the project that is open at
 * the time.
 */
const clearAll = async () => {
  for (const kind of ['quality', 'security', 'measurement', 'inspectionForms'] as const) {
    await client.clearBills(kind, () => false);
  }
  await (await client.billJobs()).clearTask();
};
afterEach(async () => {
  await clearAll();
  // Each test starts with new records on the server, so the device must forget the old ones.
  const { exists, unlink } = require('#/platform/storage/files') as typeof import('#/platform/storage/files');
  const known = `${client.userFolder()}/taskQuene/records`;
  if (await exists(known)) await unlink(known);
});

test('an interrupted download continues where it was, even after a restart, and requests nothing twice', async () => {
  const count = await client.beginJob(job());
  // Ten requests put the pause in the middle of the download. Some of these ten may not be stored
  // when it rests, so the test asks for more than 5 and fewer than all instead of an exact number.
  while ((await detailsAsked()) < 10) await new Promise(setImmediate);
  const [first] = (await client.billJobs()).taskItems;
  if (!first) throw new Error('nothing was begun');
  await client.pauseJob(first);
  expect(first).toMatchObject({ progress: null });
  const before = await new client.BillStore().count('quality');
  expect(before).toBeGreaterThan(5);
  expect(before).toBeLessThan(count);

  client = restart();
  const [again] = (await client.billJobs()).taskItems;
  if (!again) throw new Error('the download is forgotten');
  // Counted before the job is started again. With 30 bills and 12 stored, 18 are left; one of them
  // fails and is asked for again, which makes 19 requests. More would mean that something stored
  // was fetched twice.
  const asked = await detailsAsked();
  // The fault hits a single request. The job goes on with the other bills and ends with a message
  // about one bill, and the second start fetches just that one.
  await server.fail(detailPath, { status: 500 });
  await client.startJob(again);
  await rested();
  expect(again).toMatchObject({ errorMsg: '1条单据未能缓存，请重试' });
  await client.startJob(again);
  await rested();
  expect(client.isDone(again)).toBe(true);
  expect(await new client.BillStore().count('quality')).toBe(count);
  // The detail that failed was requested twice.
  expect((await detailsAsked()) - asked).toBe(count - before + 1);
});

test('a measurement counts as downloaded only with the standards of its items, also if another one has requested them', async () => {
  await server.fail('/measurement/measurementDict/items/:id', { status: 500 });
  await client.beginJob(job({ type: 'measurement', filter: undefined, qcStates: [''] }));
  await rested();
  const { OfflineBillData } = require('../dataFolders') as typeof import('../dataFolders');
  const store = OfflineBillData();
  const bills = await new client.BillStore().list<{ items: { itemId: number }[] }>('measurement');
  // Measurements can share items, so the ids go through a set. The one failed request belongs to
  // an item that several bills may wait for, and its standard has to be stored all the same.
  const ids = new Set(bills.flatMap(({ items }) => items.map(({ itemId }) => itemId)));
  const stored = [...ids].map((id) => store.has(`/measurement/measurementDict/items/${id}`));
  // Without this, a download with no items at all would pass the next check, since an empty list
  // contains no false.
  expect(ids.size).toBeGreaterThan(0);
  expect(await Promise.all(stored)).not.toContain(false);
});

test.each([
  [
    'measurement',
    '/measurement/:projectId/measurementInventory/:id/detail',
    { inspectionInfo: { id: 1, items: null } },
  ],
  ['inspectionForms', '/statistic/:projectId/inspectionForms', [null]],
] as const)('null in a reply does not keep a download incomplete: %s', async (type, path, body) => {
  await server.fail(path, { status: 200, body });
  await server.fail('/statistic/:projectId/inspectionForms/undefined', { status: 400, body: { message: '参数错误' } });
  await client.beginJob(job({ type, filter: undefined, qcStates: [''] }));
  await rested();
  expect((await client.jobsOf(type)).map(client.isDone)).toEqual([true]);
});

test('a phone restored from a backup does not show bills as downloaded, and downloads them again', async () => {
  const count = await client.beginJob(job());
  await rested();
  // Backups contain the tables and queues, but nothing that can be downloaded again.
  const { OfflineBillData } = require('../dataFolders') as typeof import('../dataFolders');
  // Only the downloaded data goes; the job stays in the queue with its total. A job with a total
  // above 0 but no stored bill of its type does not count as being here, so it is no longer done
  // and can be started again.
  await OfflineBillData().clearCache();
  client = restart();
  const [again] = (await client.billJobs()).taskItems;
  if (!again) throw new Error('the download is forgotten');
  expect([client.isDone(again), await new client.BillStore().count('quality')]).toEqual([false, 0]);
  const asked = await detailsAsked();
  await client.startJob(again);
  await rested();
  expect([client.isDone(again), (await detailsAsked()) - asked]).toEqual([true, count]);
});

test('a download that lost its connection shows the reason, and continues when the connection returns', async () => {
  const looks: (() => void)[] = [];
  // The original has to be kept before the spy replaces it, or the mock would call itself. Timers
  // of 30 seconds are collected instead of started, and the others run as usual.
  const wait = setTimeout;
  const timers = jest
    .spyOn(globalThis, 'setTimeout')
    .mockImplementation(((run: () => void, time = 0) =>
      time === 30_000 ? looks.push(run) : wait(run, time)) as typeof setTimeout);
  await server.loseReply(detailPath, { always: true });
  const count = await client.beginJob(job());
  const queue = await rested();
  expect(await client.jobsOf('quality')).toMatchObject([{ errorMsg: expect.any(String) }]);
  expect(await client.isJobOpen()).toBe(true);
  await server.clearFaults();
  // Fires the latest collected timer by hand, once the server answers again. Its work begins
  // asynchronously, so one turn of the event loop has to pass before rested looks, or it could
  // find an idle queue.
  looks.at(-1)?.();
  await new Promise(setImmediate);
  await rested();
  timers.mockRestore();
  expect([await client.isJobOpen(), await new client.BillStore().count('quality')]).toEqual([false, count]);
  await queue.clearTask();
});

test('a download belongs to the project where it was started, even if the user leaves early', async () => {
  // Not awaited: the project changes while the beginning of the job is still under way. The job
  // must already have taken its queue and folder from project 2001.
  const begun = client.beginJob(job());
  storage.saveProject(2002, '');
  await begun;
  expect((await client.billJobs()).taskItems).toEqual([]);
  storage.saveProject(2001, '');
  expect((await client.billJobs()).taskItems).toHaveLength(1);
});

type Bill = { id: number; segmentId: number; buildingId: number; qualityCheckpointId: number };
type BillPage = { content: Bill[]; totalElements: number };

const filters = ({ segmentId, buildingId, qualityCheckpointId }: Bill) => [
  '',
  'qcState=unreviewed',
  'qcState=delayed',
  'sources=MINE&sources=REVIEWER&qcState=unrectified&qcState=unreviewed',
  'sources=OTHER',
  'inspectionTypes=practice&practiceQcStates=reviewed',
  `qualityCheckpointId=${qualityCheckpointId}`,
  `segments=${segmentId}&buildingIds=${buildingId},0`,
  `startDate=${formatDate(dayFromToday(-2), 'yyyy-MM-dd')}&endDate=${formatDate(dayFromToday(0), 'yyyy-MM-dd')}`,
  'sources=RECTIFICATION_NOTICE',
  'moduleSources=Tellan_ThirdPartyList_Mobile',
];

test('offline lists contain the same bills as those of the server', async () => {
  storage.saveProject(2002, '');
  // Everything since 2000 is downloaded without a filter; a narrower download would lack bills
  // that the server lists. The server is asked as the same user, as MINE and REVIEWER depend on
  // who asks.
  await client.beginJob(job({ projectId: 2002, filter: {}, startDate: '2000-01-01' }));
  await rested();
  const ask = await server.as('zhangjian');
  const listOf = (filter: string) => `/quality/2002/qualityInventory/all?sort=updateTime,desc&page=0&size=9&${filter}`;
  // The filter comes first so that a failed comparison shows which one it was. The total is
  // compared too, because a page of 9 would look right even if bills after it were missing.
  const idsOf = (filter: string, { content, totalElements }: BillPage) => [
    filter,
    totalElements,
    ...content.map(({ id }) => id),
  ];
  const [first] = (await ask(listOf(''))).json<BillPage>().content;
  if (!first) throw new Error('nothing to list');
  storage.setOfflineState(false);
  for (const filter of filters(first)) {
    const online = (await ask(listOf(filter))).json<BillPage>();
    const here = (await client.requestSimple(listOf(filter), {})).data as BillPage;
    expect(idsOf(filter, here)).toEqual(idsOf(filter, online));
  }
  // Clears while project 2002 is still open, as the clean-up after the test only sees project
  // 2001.
  await clearAll();
  storage.saveProject(2001, '');
});

test('a second download also updates the bills that were answered or deleted since the first', async () => {
  const { BillStore } = client;
  await client.beginJob(job());
  await rested();
  const [answered, deleted] = await new BillStore().list('quality');
  const path = '/quality/2001/qualityInventory';
  const colleague = await server.as('zhanggong');
  const body = { inspectionId: answered?.id, flawId: answered?.id, description: '已修补' };
  // One colleague answers a bill and another deletes one, without the client hearing of it. Both
  // statuses are checked below, or a refused request would make the rest of the test meaningless.
  const replies = [
    await (await server.as('ligong'))('/quality/2001/qualityRectification/commit', { method: 'POST', body }),
    await colleague(`/quality/2001/qualityInspection/${deleted?.id}`, { method: 'DELETE' }),
  ];
  expect(replies.map(({ status }) => status)).toEqual([200, 200]);
  const count = await new BillStore().count('quality');
  await client.beginJob(job());
  await rested();
  // The second job asks for unrectified bills, and the answered one is unreviewed now, so it no
  // longer fits that filter. Its row must be renewed nevertheless, and the deleted one must go: 12
  // bills become 11.
  expect(await new BillStore().find('quality', answered?.id ?? '')).toMatchObject({ qcState: 'unreviewed' });
  expect(await new BillStore().count('quality')).toBe(count - 1);
  const listed = await new BillStore().list('quality');
  expect(listed).toHaveLength(count - 1);
  expect(listed.find(({ id }) => id === answered?.id)).toMatchObject({ qcState: 'unreviewed' });
  const { data } = await client.requestSimple(`${path}/${answered?.id}/detail`, {});
  expect(data).toMatchObject({ progressInfos: [{ description: '已修补' }] });
});

test('a download that the user pauses at its very end can be resumed, and is then listed as complete', async () => {
  await client.beginJob(job());
  await rested();
  const [bill] = await new client.BillStore().list('quality');
  const deletion = { method: 'DELETE' } as const;
  await (await server.as('zhanggong'))(`/quality/2001/qualityInspection/${bill?.id}`, deletion);
  // The delayed detail keeps the second job open for 300 ms after its request. The loop waits for
  // that request, so the pause comes while the last piece is on its way.
  await server.delay(detailPath, 300);
  const before = await detailsAsked();
  await client.beginJob(job());
  while ((await detailsAsked()) === before) await new Promise(setImmediate);
  const last = (await client.billJobs()).taskItems.at(-1);
  if (!last) throw new Error('nothing was begun');
  await client.pauseJob(last);
  expect(client.isDone(last)).toBe(false);
  await client.startJob(last);
  await rested();
  expect((await client.jobsOf('quality')).map(client.isDone)).toEqual([true, true]);
});

test('clearing one kind of bills does not affect a running download of another kind', async () => {
  await client.beginJob(job());
  await rested();
  const photo = '/kelvo/attachment/attachment/url';
  // The slow photos hold the security job in a state where files are stored or on their way before
  // a row names them. Clearing removes files without a row, so it has to wait for these arrivals
  // first.
  await server.delay(photo, 300, { always: true });
  const photosAsked = async () => (await server.requests()).filter(({ path }) => path.startsWith(photo)).length;
  const before = await photosAsked();
  await client.beginJob(job({ type: 'security', filter: { inspectionTypes: ['inspection'] } }));
  while ((await photosAsked()) === before) await new Promise(setImmediate);
  await client.clearBills('quality', () => false);
  await server.clearFaults();
  await rested();
  const bills = await new client.BillStore().list('security');
  expect(bills.length).toBeGreaterThan(3);
  for (const { id } of bills) {
    const { data } = await client.requestSimple(`/safety/2001/safetyInventory/${id}/detail`, {});
    expect(data).toMatchObject({ inspectionInfo: { id } });
  }
});

test('neither a new download nor clearing affects what still has to be sent', async () => {
  await client.beginJob(job());
  await rested();
  const id = 20_001;
  storage.setOfflineState(false);
  const url = '/quality/2001/qualityRectification/commit';
  const body = { inspectionId: id, flawId: id, description: '已修补' };
  await client.saveCacheForm({ url, method: 'POST', formId: id, dataType: 'quality', body });
  const shown = async () => {
    const { data } = await client.requestSimple(`/quality/2001/qualityInventory/${id}/detail`, {});
    const { inspectionInfo, progressInfos } = data as { inspectionInfo: { qcState: string }; progressInfos: object[] };
    return [inspectionInfo.qcState, progressInfos.length];
  };
  expect(await shown()).toEqual(['repairNewSubmit', 1]);
  expect(client.checkCacheFormInfo(id, 'quality')).toContain('已经存在为同步单据');
  // The download brings the bill as the server knows it, without the answer. The waiting form is
  // applied when the bill is read, so the state and the one step stay the same.
  storage.setOfflineState(true);
  await client.beginJob(job());
  await rested();
  expect(await shown()).toEqual(['repairNewSubmit', 1]);

  // A bill is kept if a waiting form names it. Ids are compared as text, as a form and a row may
  // hold them in different types. One bill is named here, so one is left.
  const forms = await client.waitingForms('quality');
  await client.clearBills('quality', (bill) => forms.some(({ formId }) => String(formId) === String(bill)));
  expect(await new client.BillStore().count('quality')).toBe(1);
  expect(await shown()).toEqual(['repairNewSubmit', 1]);
  // The clean-up after each test only empties the queue of downloads, so a test that queued forms
  // has to clear them itself.
  await (await client.TaskManager.formDataTaskQueue()).clearTask();
});

const sendAll = async () => {
  const queue = await client.TaskManager.formDataTaskQueue();
  // The promise ends with the first call of the callback that brings a text. Whether the forms
  // went through is ignored here, so the tests read the tasks afterwards.
  await new Promise<void>((end) => void queue.startAllTask(client.TaskItemStates.all, (_ok, text) => text && end()));
  return queue;
};

/**
 * Body of a check of procedure 711 that ticks the given items. Place 7201 already has item 7111
 * ticked in one record, so 7112, 7113 and 7114 complete the procedure.
 */
const check = (...itemIds: number[]) => ({
  procedureId: 711,
  procedureName: '基层处理',
  checkedProcedureItems: itemIds.map((itemId) => ({ itemId, itemName: '' })),
  description: '符合要求',
  checkDate: Date.now(),
  checkUsers: [{ userId: 31, userName: '张检' }],
  files: [],
  lastRecordId: null,
});

const formsPath = '/statistic/2001/inspectionForms';

test('checks that were made offline are stored even if a colleague has ticked the same items meanwhile', async () => {
  await client.beginJob(job({ type: 'inspectionForms' }));
  await rested();
  storage.setOfflineState(false);
  await client.offlineForms.addRecord(2001, 7201, check(7112, 7113));
  await client.offlineForms.addRecord(2001, 7201, check(7114));
  storage.setOfflineState(true);
  const colleague = await server.as('zhanggong');
  const path = '/statistic/2001/inspectionForms/7201';
  // Item 7112 is now ticked by the colleague and again in the first waiting check. Neither is
  // dropped: one record from before, one from the colleague and two from the queue give the 4
  // records below.
  expect((await colleague(`${path}/records`, { method: 'POST', body: check(7112) })).status).toBe(200);
  const queue = await sendAll();
  const sent = { errorMsg: undefined, retData: { id: 7201 } };
  expect(queue.taskItems).toMatchObject([sent, sent]);
  const { procedures } = (await colleague(path)).json<{ procedures: { state: string; records: object[] }[] }>();
  expect(procedures[0]).toMatchObject({ state: 'done', records: { length: 4 } });
  await queue.clearTask();
});

test('a check can be queued at once if the connection is lost', async () => {
  await client.beginJob(job({ type: 'inspectionForms' }));
  await rested();
  client.allowOffline(true);
  const service = require('#/services/inspectionForms') as typeof import('#/services/inspectionForms');
  const connectivity = require('#/transport/network/connectivity') as typeof import('#/transport/network/connectivity');
  const { ActionModal } = require('#/widgets/dialogs/ActionModal') as typeof import('#/widgets/dialogs/ActionModal');
  // The service takes the offline forms from this slot. It is filled with those of the current
  // client, so that the service and the test work on the same queue.
  service.inspectionFormSlots.load = async () => client.offlineForms;
  const network = require('#/platform/network') as typeof import('#/platform/network');
  // The device notices the lost connection only when a request fails.
  let isNoticed = false;
  // The connection seems fine until a request fails and the server is looked for. From then on
  // both mocks say that it is gone, also for the second attempt.
  const lost = jest.spyOn(connectivity, 'isConnected').mockImplementation(() => !isNoticed);
  const asked = jest.spyOn(network, 'isServerResponding').mockImplementation(async () => {
    isNoticed = true;
    return false;
  });
  await server.loseReply(`${formsPath}/:id/records`, { always: true });
  // Answers the next question by pressing one of its buttons: 0 declines, which rejects with the
  // reason, and 1 queues the check. The mock serves one question, so it is set before each
  // attempt.
  const keep = (answer: 0 | 1) =>
    jest.spyOn(ActionModal, 'alertConfirmNormal').mockImplementationOnce((_title, _text, ...buttons) => {
      buttons[answer]?.onPress?.();
    });
  keep(0);
  await expect(service.submitInspectionFormRecords(2001, 7201, check(7112))).rejects.toThrow('暂无网络');
  keep(1);
  await service.submitInspectionFormRecords(2001, 7201, check(7112));
  lost.mockRestore();
  asked.mockRestore();
  await server.clearFaults();
  const queue = await client.TaskManager.formDataTaskQueue();
  expect(queue.taskItems).toMatchObject([{ dataType: 'inspectionForm', sendsItself: true }]);
  await queue.clearTask();
});

test('a place that was added offline is listed once, even if the network is lost again after it was sent', async () => {
  await client.beginJob(job({ type: 'inspectionForms' }));
  await rested();
  const { offlineForms, keepRenewing, requestSimple } = client;
  const place = { typeId: 71, segmentId: 1, segmentName: '一标段', building: '1号楼', position: '夹层' };
  const listed = async () => {
    const { data } = await requestSimple('/statistic/2001/inspectionForms?segmentId=1&typeId=71', {});
    return (data as { id: unknown; position: string }[]).filter(({ position }) => position === '夹层');
  };
  storage.setOfflineState(false);
  const { id } = (await offlineForms.add(2001, place)) as { id: string };
  storage.setOfflineState(true);
  const queue = await sendAll();

  storage.setOfflineState(false);
  // The device keeps the pair of temporary id and server id after sending. The list shows the
  // server's id, even though the downloaded copy of the list was made before the place existed
  // there.
  const known = offlineForms.serverId(id);
  expect(known).not.toBe(id);
  expect(await listed()).toMatchObject([{ id: known }]);
  await expect(offlineForms.add(2001, place)).rejects.toThrow('表单已存在');
  storage.setOfflineState(true);
  await keepRenewing();

  storage.setOfflineState(false);
  expect(await listed()).toMatchObject([{ id: known }]);
  // A page that was open all the time still uses the temporary id of the form.
  const { data } = await requestSimple(`/statistic/2001/inspectionForms/${id}`, {});
  expect(data).toMatchObject({ id: known, position: '夹层' });
  await queue.clearTask();
});

const place = (position: string) => ({ typeId: 71, segmentId: 1, segmentName: '一标段', building: '1号楼', position });

test('a place whose name the server refuses gets another one and keeps its checks', async () => {
  await client.beginJob(job({ type: 'inspectionForms' }));
  await rested();
  storage.setOfflineState(false);
  const { id } = (await client.offlineForms.add(2001, place('夹层'), 'key')) as { id: string };
  await client.offlineForms.addRecord(2001, id, check(7111));
  storage.setOfflineState(true);
  // The server refuses the place once. The check behind it is not sent, as it has no place to go
  // to, and says so in its own message.
  await server.fail(`${formsPath}/inBatch`, { status: 400, body: { message: '部位不在图纸上' } });
  const queue = await sendAll();
  expect(queue.taskItems).toMatchObject([
    { errorMsg: '部位不在图纸上' },
    { errorMsg: '已经存在同步失败单据，请处理后重试' },
  ]);

  // The same submit key makes this a correction of the waiting place, not a second one. The
  // temporary id stays, so the check still belongs to it and goes out after it; the loop waits
  // until both are through.
  await client.offlineForms.add(2001, place('夹层东'), 'key');
  while (queue.isRunning || queue.nextTask()) await new Promise(setImmediate);
  const ask = await server.as('zhanggong');
  expect((await ask(`${formsPath}/${client.offlineForms.serverId(id)}`)).json()).toMatchObject({
    position: '夹层东',
    procedures: [{ records: [{ description: '符合要求' }] }, {}, {}],
  });
  await queue.clearTask();
});

test('places that wait under a new name open from the queue with that name', async () => {
  await client.beginJob(job({ type: 'inspectionForms' }));
  await rested();
  const { formPages } = require('../projectQueues/formPages') as typeof import('../projectQueues/formPages');
  // Registers a page under the submit key for the time of sending, as the form takes it over while
  // it is queued, and forgets it whatever the result is.
  const from = async <Reply>(key: string, position: string, send: () => Promise<Reply>) => {
    const forget = formPages.add(key, () => ({ name: 'InspectionFormNewPage', params: {}, values: { position } }));
    return send().finally(forget);
  };
  storage.setOfflineState(false);
  const { id } = (await from('new', '夹层', () => client.offlineForms.add(2001, place('夹层'), 'new'))) as {
    id: string;
  };
  // The first edit concerns the place that still waits and changes its task, the second one a
  // place of the server and adds a task. So two tasks are expected, not three.
  for (const [known, position] of [
    [id, '夹层东'],
    [7201, '地下二层'],
  ] as const)
    await from(position, position, () => client.offlineForms.edit(2001, known, place(position), position));
  storage.setOfflineState(true);
  const queue = await client.TaskManager.formDataTaskQueue();
  const pages = ['夹层东', '地下二层'].map((position) => ({ body: { position }, page: { values: { position } } }));
  expect(queue.taskItems).toMatchObject(pages);
  await queue.clearTask();
});

test('a refused check of a place that was added offline can be corrected, even if the log is cleared first', async () => {
  await client.beginJob(job({ type: 'inspectionForms' }));
  await rested();
  storage.setOfflineState(false);
  const { id } = (await client.offlineForms.add(2001, place('夹层'))) as { id: string };
  await client.offlineForms.addRecord(2001, id, check(7111), 'check');
  storage.setOfflineState(true);
  await server.fail(`${formsPath}/:id/records/inBatch`, { status: 400, body: { message: '检查人已离职' } });
  const queue = await sendAll();
  // Takes the sent place out of the queue before its check is corrected. The temporary id in the
  // refused check must still lead to the place on the server, without help from that task.
  await queue.clearTask(client.TaskItemStates.synchronized);
  expect(queue.taskItems).toMatchObject([{ errorMsg: '检查人已离职' }]);

  const service = require('#/services/inspectionForms') as typeof import('#/services/inspectionForms');
  service.inspectionFormSlots.load = async () => client.offlineForms;
  await service.submitInspectionFormRecords(2001, id, { ...check(7111), description: '已改正' }, 'check');
  const ask = await server.as('zhanggong');
  expect((await ask(`${formsPath}/${client.offlineForms.serverId(id)}`)).json()).toMatchObject({
    procedures: [{ records: [{ description: '已改正' }] }, {}, {}],
  });
  await queue.clearTask();
});

test.each([
  ['with a copy of its place', true],
  ['without a copy', false],
])('a check that is corrected online replaces the waiting one, %s', async (_name, isPlaceHere) => {
  await client.beginJob(job({ type: 'inspectionForms' }));
  await rested();
  storage.setOfflineState(false);
  await client.offlineForms.addRecord(2001, 7201, check(7112, 7113, 7114), 'key');
  storage.setOfflineState(true);
  await server.fail(`${formsPath}/:id/records/inBatch`, { status: 400, body: { message: '检查人已离职' } });
  const queue = await sendAll();
  expect(queue.taskItems).toMatchObject([{ errorMsg: '检查人已离职' }]);
  if (!isPlaceHere) await client.clearBills('inspectionForms', () => false);

  const service = require('#/services/inspectionForms') as typeof import('#/services/inspectionForms');
  service.inspectionFormSlots.load = async () => client.offlineForms;
  const correct = () =>
    service.submitInspectionFormRecords(2001, 7201, { ...check(7112), description: '已改正' }, 'key');
  // The first correction is refused and the second gets through, as the fault is used up. After a
  // refusal the key must still stand for the same check, or the retry would add another one.
  await server.fail(`${formsPath}/:id/records/inBatch`, { status: 400, body: { message: '检查人不存在' } });
  await expect(correct()).rejects.toThrow('检查人不存在');
  expect(await correct()).toEqual({ inspectionFormIsClosed: false });
  // Sends whatever is left. Had the old check stayed in the queue, it would tick 7112 to 7114 and
  // the procedure would be done; with only 7112 added it is still doing, with two records.
  await sendAll();
  const { procedures } = (await (await server.as('zhanggong'))(`${formsPath}/7201`)).json<{
    procedures: { state: string; records: object[] }[];
  }>();
  expect(procedures[0]).toMatchObject({ state: 'doing', records: [{}, { description: '已改正' }] });
  await queue.clearTask();
});

// The columns are the delay of the refusal in ms, the project opened during the deletion, and the
// messages left in the queue. A refused check goes with its place; one that is under way during
// the deletion stays and gets its refusal.
test.each([
  ['a check of it is refused', 0, '2001', []],
  ['a check of it is being sent', 500, '2001', ['检查人已离职']],
  ['its user opens another project', 0, '2002', []],
])('a place can be deleted online while %s', async (_, delay, project, left) => {
  await client.beginJob(job({ type: 'inspectionForms' }));
  await rested();
  storage.setOfflineState(false);
  await client.offlineForms.addRecord(2001, 7201, check(7112));
  storage.setOfflineState(true);
  await server.fail(`${formsPath}/:id/records/inBatch`, { status: 400, delay, body: { message: '检查人已离职' } });
  const sending = sendAll();
  // With a delay the sending is still running when the deletion starts: the refusal comes after
  // 500 ms, while the deletion takes 200. The project is saved after 100 ms, between request and
  // reply of the deletion.
  if (!delay) await sending;
  const service = require('#/services/inspectionForms') as typeof import('#/services/inspectionForms');
  service.inspectionFormSlots.load = async () => client.offlineForms;
  await server.delay(`${formsPath}/:id`, 200);
  const deleted = service.deleteInspectionForm(2001, 7201);
  await new Promise((done) => setTimeout(done, 100));
  storage.saveProject(project, '');
  await deleted;
  storage.saveProject('2001', '');
  const queue = await sending;
  expect(queue.taskItems.map(({ errorMsg }) => errorMsg)).toEqual(left);
  await queue.clearTask();
});

test('a user can decide not to queue the deletion or the new name of a place, which then keeps its waiting checks', async () => {
  await client.beginJob(job({ type: 'inspectionForms' }));
  await rested();
  client.allowOffline(true);
  storage.setOfflineState(false);
  await client.offlineForms.addRecord(2001, 7201, check(7112));
  storage.setOfflineState(true);
  const connectivity = require('#/transport/network/connectivity') as typeof import('#/transport/network/connectivity');
  const { ActionModal } = require('#/widgets/dialogs/ActionModal') as typeof import('#/widgets/dialogs/ActionModal');
  const lost = jest.spyOn(connectivity, 'isConnected').mockReturnValue(false);
  const answer = (button: 0 | 1) =>
    jest.spyOn(ActionModal, 'alertConfirmNormal').mockImplementationOnce((_title, _text, ...buttons) => {
      buttons[button]?.onPress?.();
    });
  const { taskItems } = await client.TaskManager.formDataTaskQueue();
  const waiting = JSON.stringify(taskItems);
  const rename = () => client.offlineForms.edit(2001, 7201, { building: '1号楼', position: '地下二层' });
  const remove = () => client.offlineForms.remove(2001, 7201);
  for (const change of [rename, remove]) {
    answer(0);
    await expect(change()).rejects.toThrow('暂无网络');
  }
  expect(JSON.stringify((await client.TaskManager.formDataTaskQueue()).taskItems)).toBe(waiting);
  for (const change of [rename, remove]) {
    answer(1);
    expect(await change()).toMatchObject({ isQueued: true });
  }
  // The waiting check carries the name of its place and gets the new one, so two tasks hold it:
  // the check and the renaming. The deletion comes last and takes nothing out of the queue.
  const renamed = { method: 'POST', body: { position: '地下二层' } };
  expect((await client.TaskManager.formDataTaskQueue()).taskItems).toMatchObject([
    renamed,
    renamed,
    { method: 'DELETE' },
  ]);
  lost.mockRestore();
  await (await client.TaskManager.formDataTaskQueue()).clearTask();
});

test('waiting places and checks also appear in the lists and pages of the server', async () => {
  await client.beginJob(job({ type: 'inspectionForms' }));
  await rested();
  asking();
  const service = require('#/services/inspectionForms') as typeof import('#/services/inspectionForms');
  service.inspectionFormSlots.load = async () => client.offlineForms;
  storage.setOfflineState(false);
  await client.offlineForms.addRecord(2001, 7201, check(7112));
  const { id } = (await client.offlineForms.add(2001, place('夹层'))) as { id: string };
  storage.setOfflineState(true);

  const listed = await service.getInspectionForms(2001, 71, 1);
  const unsent = { problem: undefined };
  expect(listed.filter((form) => form.unsent)).toMatchObject([
    { id, unsent },
    { id: 7201, unsent },
  ]);
  const ticked = async (place: number | string) =>
    (await service.getInspectionFormCurrentProcedure(2001, place)).procedureItems?.filter(({ isChecked }) => isChecked);
  await service.getInspectionFormDetail(2001, 7201);
  // 7111 is ticked on the server and 7112 in the waiting check, so the page shows both. The new
  // place has no check and thus nothing ticked.
  expect(await ticked(7201)).toMatchObject([{ itemId: 7111 }, { itemId: 7112 }]);
  expect([await ticked(id), (await service.getInspectionFormDetail(2001, id)).position]).toEqual([[], '夹层']);
  await (await client.TaskManager.formDataTaskQueue()).clearTask();
});

// Two ways to be offline. The switch of the client takes the opposite value, so true from the test
// becomes false there, while the one of the project takes it as it is.
test.each<[string, (isOffline: boolean) => void]>([
  ['client', (isOffline) => storage.setOfflineState(!isOffline)],
  ['project', (isOffline) => client.setOfflineModal(isOffline)],
])(
  'a check that is made online is sent after one that waits for the same place since its %s was offline',
  async (_case, set) => {
    await client.beginJob(job({ type: 'inspectionForms' }));
    await rested();
    set(true);
    // Completes procedure 711, and the next check is for procedure 712. Sending that one first
    // would bring the two to the server in the wrong order.
    await client.offlineForms.addRecord(2001, 7201, check(7112, 7113, 7114));
    set(false);
    const service = require('#/services/inspectionForms') as typeof import('#/services/inspectionForms');
    service.inspectionFormSlots.load = async () => client.offlineForms;
    const next = { ...check(7121), procedureId: 712, procedureName: '卷材铺贴' };
    expect(await service.submitInspectionFormRecords(2001, 7201, next, 'next')).toEqual({
      inspectionFormIsClosed: false,
    });
    const queue = await client.TaskManager.formDataTaskQueue();
    // Nothing in this test starts the queue. The submission itself has sent the waiting check and
    // then its own.
    expect(queue.taskItems.map(({ taskItemState }) => taskItemState.name)).toEqual(['已同步', '已同步']);
    await queue.clearTask();
  },
);

test('adding a place online does not send the deletion of another one, which the user has not started yet', async () => {
  await client.beginJob(job({ type: 'inspectionForms' }));
  await rested();
  client.setOfflineModal(true);
  await client.offlineForms.addRecord(2001, 7201, check(7112));
  await client.offlineForms.remove(2001, 7201);
  client.setOfflineModal(false);
  // Sent at once, hence no isQueued. The check and the deletion of the other place stay as they
  // are; only the third task is sent.
  const added = await client.offlineForms.add(2001, place('夹层'));
  expect(added.isQueued).toBeUndefined();
  const queue = await client.TaskManager.formDataTaskQueue();
  expect(queue.taskItems.map(({ taskItemState }) => taskItemState.name)).toEqual(['待同步', '待同步', '已同步']);
  await queue.clearTask();
});

test('null instead of an empty list means that there are no places', async () => {
  await server.fail(formsPath, { status: 200, body: null });
  await client.beginJob(job({ type: 'inspectionForms' }));
  expect((await rested()).taskItems).toMatchObject([{ errorMsg: undefined }]);
  await server.fail('/pmbasic/projects/:projectId/segments', { status: 200, body: null });
  expect(await client.beginJob(job({ type: 'inspectionForms' }))).toBe(0);
});

test('forms that depend on one without a reply wait for it, and are sent after it', async () => {
  await client.beginJob(job({ type: 'inspectionForms' }));
  await rested();
  storage.setOfflineState(false);
  const { id } = (await client.offlineForms.add(2001, place('夹层'))) as { id: string };
  await client.offlineForms.addRecord(2001, id, check(7111));
  await client.offlineForms.addRecord(2001, id, check(7112));
  storage.setOfflineState(true);
  // Each fault takes away one reply. Round 1 loses the reply for the place, so all three wait.
  // Round 2 gets it and loses the reply for the first check, so the second is held back. Round 3
  // gets the rest.
  await server.loseReply(`${formsPath}/inBatch`);
  await server.loseReply(`${formsPath}/:id/records/inBatch`);
  const states = async () => (await sendAll()).taskItems.map(({ taskItemState }) => taskItemState.name);
  expect(await states()).toEqual(['待同步', '待同步', '待同步']);
  expect(await states()).toEqual(['已同步', '待同步', '待同步']);
  expect(await states()).toEqual(['已同步', '已同步', '已同步']);
  const asked = (await server.requests()).filter(({ path }) => path.endsWith('/records/inBatch'));
  // Item 7111 was sent twice, as its first reply was lost, and 7112 only after that. This order
  // would break if the second check did not wait for the first.
  expect(asked.map(({ body }) => JSON.parse(body).records[0].checkedProcedureItems[0].itemId)).toEqual([
    7111, 7111, 7112,
  ]);
  await (await sendAll()).clearTask();
});

test('a new place whose reply was lost is listed once, with the checks that wait for it', async () => {
  await client.beginJob(job({ type: 'inspectionForms' }));
  await rested();
  const service = require('#/services/inspectionForms') as typeof import('#/services/inspectionForms');
  service.inspectionFormSlots.load = async () => client.offlineForms;
  asking();
  storage.setOfflineState(false);
  const { id } = (await client.offlineForms.add(2001, place('夹层'))) as { id: string };
  await client.offlineForms.addRecord(2001, id, check(7111));
  storage.setOfflineState(true);
  // The server has the place, but the device has not heard its id. The list then gets it from both
  // sides, and the two must be merged into one row with the temporary id.
  await server.loseReply(`${formsPath}/inBatch`);
  const queue = await sendAll();
  const listed = (await service.getInspectionForms(2001, 71, 1)).filter(({ position }) => position === '夹层');
  expect(listed).toMatchObject([{ id, unsent: {} }]);
  await queue.clearTask();
});

test('a new place that is being sent cannot be deleted, and keeps its checks', async () => {
  await client.beginJob(job({ type: 'inspectionForms' }));
  await rested();
  storage.setOfflineState(false);
  const { id } = (await client.offlineForms.add(2001, place('夹层'))) as { id: string };
  await client.offlineForms.addRecord(2001, id, check(7111));
  storage.setOfflineState(true);
  await server.delay(`${formsPath}/inBatch`, 300);
  const sending = sendAll();
  // Waits until the request has reached the server, which holds the reply for 300 ms. Removing the
  // place within that time would leave one on the server that the device has given up.
  while (!(await server.requests()).some(({ path }) => path.endsWith('/inBatch'))) await new Promise(setImmediate);
  await expect(client.offlineForms.remove(2001, id)).rejects.toThrow('无法删除');
  const queue = await sending;
  expect(queue.taskItems).toMatchObject([{ retData: { id: expect.anything() } }, { errorMsg: undefined }]);
  await queue.clearTask();
});

test('if a colleague has added the same place meanwhile, the checks belong to that one', async () => {
  await client.beginJob(job({ type: 'inspectionForms' }));
  await rested();
  storage.setOfflineState(false);
  const { id } = (await client.offlineForms.add(2001, place('夹层'))) as { id: string };
  await client.offlineForms.addRecord(2001, id, check(7111));
  storage.setOfflineState(true);
  const colleague = await server.as('zhanggong');
  // The place now exists under an id that the client does not know. Its own request for the same
  // place ends without an error, and the check lands at the colleague's id.
  const known = (await colleague(formsPath, { method: 'POST', body: place('夹层') })).json<{ id: number }>();
  const queue = await sendAll();
  expect(queue.taskItems.map(({ errorMsg }) => errorMsg)).toEqual([undefined, undefined]);
  expect((await colleague(`${formsPath}/${known.id}`)).json()).toMatchObject({
    procedures: [{ records: [{ description: '符合要求' }] }, {}, {}],
  });
  await queue.clearTask();
});

test.each([
  ['that was deleted before', true],
  ['that is deleted later', false],
])('a new place keeps its checks if it gets the name of a place %s, without a network', async (_when, isGone) => {
  await client.beginJob(job({ type: 'inspectionForms' }));
  await rested();
  const { offlineForms } = client;
  storage.setOfflineState(false);
  // Place 7201 is called 地下一层. In the first case its deletion is queued before the new place takes
  // the name; in the second the new place has another name and gets this one after the deletion.
  if (isGone) await offlineForms.remove(2001, 7201);
  const { id } = (await offlineForms.add(2001, place(isGone ? '地下一层' : '夹层'))) as { id: string };
  await offlineForms.addRecord(2001, id, check(7111));
  if (!isGone) {
    await offlineForms.remove(2001, 7201);
    await offlineForms.edit(2001, id, { building: '1号楼', position: '地下一层' });
  }
  storage.setOfflineState(true);
  await offlineForms.addRecord(2001, id, check(7112));
  const queue = await sendAll();
  while (queue.isRunning || queue.nextTask()) await new Promise(setImmediate);
  const colleague = await server.as('zhanggong');
  const listed = (await colleague(`${formsPath}?segmentId=1&typeId=71`)).json<{ id: number; position: string }[]>();
  expect(listed).toMatchObject([{ position: '地下一层' }]);
  expect((await colleague(`${formsPath}/${listed[0]?.id}`)).json()).toMatchObject({
    procedures: [{ records: [{}, {}] }, {}, {}],
  });
  await queue.clearTask();
});

test('a new place keeps its checks if the server first refuses to delete the place whose name it gets', async () => {
  await client.beginJob(job({ type: 'inspectionForms' }));
  await rested();
  storage.setOfflineState(false);
  await client.offlineForms.remove(2001, 7201);
  const { id } = (await client.offlineForms.add(2001, place('地下一层'))) as { id: string };
  await client.offlineForms.addRecord(2001, id, check(7111));
  storage.setOfflineState(true);
  // The deletion fails once, so the name is still taken on the server when the turn of the new
  // place comes. It must not be merged with the old place, or its check would vanish with the
  // later deletion.
  await server.fail(`${formsPath}/:id`, { status: 500, body: { message: '系统繁忙' } });
  const queue = await sendAll();
  await server.clearFaults();
  await queue.startAllTask(client.TaskItemStates.failed);
  while (queue.isRunning || queue.nextTask()) await new Promise(setImmediate);
  const colleague = await server.as('zhanggong');
  const [listed] = (await colleague(`${formsPath}?segmentId=1&typeId=71`)).json<{ id: number }[]>();
  expect((await colleague(`${formsPath}/${listed?.id}`)).json()).toMatchObject({
    procedures: [{ records: [{ description: '符合要求' }] }, {}, {}],
  });
  await queue.clearTask();
});

test('a bill whose service expects another format is shown as it was written, whatever its type', async () => {
  const { saveCacheForm, localRecord } = client;
  const record = { inspectionType: 'practice', description: '成品保护到位', files: [{ objectId: 'a', name: 'a.jpg' }] };
  const form = { url: '/tellan-check/issues', method: 'POST', dataType: 'quality', body: { fieldPhotos: [] }, record };
  const { id } = (await saveCacheForm(form)).data;
  // A new bill has no id from the server, so it is known by an underscore and the id of its form.
  expect((await localRecord('quality', `_${id}`)).detail?.inspectionInfo).toMatchObject({
    ...record,
    qcState: 'qNewSubmit',
  });
  const { data } = await client.requestSimple('/quality/2001/qualityInventory/all?page=0&size=10', {});
  expect(data).toMatchObject({ content: [{ ...record, id: `_${id}` }] });
  await (await client.TaskManager.formDataTaskQueue()).clearTask();
});

test('a waiting or refused step of a patrol is shown in its list and on its page, and so is a new patrol', async () => {
  const root = '/statistic/2001/projectInspections';
  const known = { id: 7001, inspectionType: 'qualityInspections', qcState: 'unrectified', creatorId: 31 };
  const url = `${root}/qualityInspections`;
  const words = { method: 'POST', dataType: 'projectInspection' };
  const page = { name: '', params: {}, values: {}, about: { inspectionInfo: known } };
  const { formPages } = require('../projectQueues/formPages') as typeof import('../projectQueues/formPages');
  const forget = formPages.add('step', () => page);
  const body = { description: '护栏已补齐' };
  client.setOfflineModal(true);
  await client.saveCacheForm({ ...words, url: `${url}/7001/rectification`, formId: 7001, submitKey: 'step', body });
  forget();
  const found = { description: '临边缺护栏', reviewers: null };
  await client.saveCacheForm({ ...words, url: `${url}?taskItemId=9`, submitKey: 'new', body: found });
  client.setOfflineModal(false);
  const list = async (filter = '') => {
    // Patrol lists put several sources into one value, and MINE%2CCC is split before the bills are
    // chosen. Further filters are appended after an empty inspectionTypes.
    const address = `${root}?page=0&size=10&sources=MINE%2CCC&inspectionTypes=${filter}`;
    const { data } = await client.requestSimple(address, {});
    return (data as { content: object[] }).content;
  };
  expect(await list()).toMatchObject([
    { id: '_new', inspectionType: 'qualityInspections', description: '临边缺护栏', qcState: 'qNewSubmit' },
    { id: 7001, qcState: 'repairNewSubmit' },
  ]);
  expect(await list()).not.toMatchObject([{ reviewers: null }, {}]);
  // The number 9 stands in the address to which the new patrol will be sent, not in its body. The
  // filter for it finds that patrol alone, while delay=false keeps both.
  expect([await list('&delay=false'), await list('&taskItemId=9')]).toMatchObject([{ length: 2 }, [{ id: '_new' }]]);
  // The server does not know the new patrol, so it is corrected on the device, even online.
  const waits = [7001, '_new'].map((id) => client.checkCacheFormInfo(id, words.dataType) !== '');
  expect(waits).toEqual([false, true]);
  await server.fail(`${url}/7001/rectification`, { status: 400, body: { message: '整改期限已过' } });
  const queue = await sendAll();
  const { data } = await client.requestSimple(`${url}/7001`, {});
  expect(data).toMatchObject({ inspectionInfo: { qcState: 'syncFailed' }, progressInfos: [body] });
  await queue.clearTask();
});

/** Reads like a page: from the server, or from the device if there is no reply. */
const asking = () => {
  // Takes the modules of the current client, so it has to be called again after a restart. Without
  // the assignment, a lost reply would remain an error even where the device has an answer.
  const { requestSlots, requestJSON } = require('#/transport/request') as typeof import('#/transport/request');
  const { offlineAnswers } = require('../storedReplies') as typeof import('../storedReplies');
  Object.assign(requestSlots, offlineAnswers);
  return requestJSON;
};

test('if the network is lost in a list, its rows stay, together with what the user has just written', async () => {
  const requestJSON = asking();
  const path = '/quality/2001/qualityInventory/all?sort=updateTime,desc&page=0&size=10&qcState=unrectified';
  const list = async () => (await requestJSON<BillPage & { last: boolean }>(path, { method: 'GET' }))?.data;
  const rows = async () => (await list())?.content ?? [];
  const [first, ...others] = await rows();
  expect(others).toHaveLength(9);
  await server.loseReply('/quality/:projectId/qualityInventory/all', { always: true });
  const url = '/quality/2001/qualityRectification/commit';
  // The answered bill leaves the state unrectified on the device, so the filter drops it. The nine
  // others have to stay.
  await client.saveCacheForm({ url, method: 'POST', body: {}, dataType: 'quality', formId: first?.id });
  const present = await rows();
  expect(present).toEqual(expect.arrayContaining(others));
  expect((await list())?.last).toBe(false);
  // The list has shown no drafts, but that does not mean that there are none.
  const drafts = requestJSON(path.replace('unrectified', 'staged'), { method: 'GET' });
  await expect(drafts).rejects.toThrow('网络');
  await (await client.TaskManager.formDataTaskQueue()).clearTask();
});

test.each([
  ['/quality/2001/qualityInventory/all', 'quality', '/quality/2001/qualityInspection/commit'],
  ['/statistic/2001/projectInspections', 'projectInspection', '/statistic/2001/projectInspections/qualityInspections'],
])('a new record that was refused when it was sent is listed in %s', async (list, dataType, url) => {
  const body = { description: '临边缺护栏' };
  await client.saveCacheForm({ url, method: 'POST', dataType, body });
  await server.fail(url, { status: 400, body: { message: '标段已停用' } });
  const { on } = require('#/platform/events') as typeof import('#/platform/events');
  const { RECORDS_CHANGED } = require('#/services/bills/changes') as typeof import('#/services/bills/changes');
  const queue = await client.TaskManager.formDataTaskQueue();
  const wasRefused: boolean[] = [];
  // Notes at every notice whether the tasks are already refused. Exactly one true means one
  // notice, sent after the state was set, so a page that reads again on it sees the refusal.
  const stop = on(RECORDS_CHANGED, () => wasRefused.push(queue.taskItems.every(client.isRefused)));
  await sendAll();
  stop();
  expect(wasRefused).toEqual([true]);
  const requestJSON = asking();
  const read = async (page: number) =>
    (await requestJSON<BillPage>(`${list}?size=10&page=${page}`, { method: 'GET' }))?.data.content;
  // Page 0 holds 11 rows, the new record on top of the 10 that the server sends for this size.
  // Page 1 must not repeat it.
  expect(await read(0)).toMatchObject([{ ...body, qcState: 'syncFailed' }, ...Array.from({ length: 10 }, () => ({}))]);
  expect(await read(1)).not.toContainEqual(expect.objectContaining(body));
  await queue.clearTask();
});

test('records of another project appear in no list of the current one', async () => {
  storage.saveLoginToken(await server.login('wangjian'), '9051');
  const read = (project: number) =>
    asking()<BillPage>(`/quality/${project}/qualityInventory/all?page=0`, { method: 'GET' });
  expect((await read(2002))?.data.content).not.toHaveLength(0);
  await server.loseReply('/quality/2001/qualityInventory/all', { always: true });
  await expect(read(2001)).rejects.toThrow('网络');
});

test('a list whose user has gone to another project before the reply shows no records of that project', async () => {
  const requestJSON = asking();
  const path = '/quality/2002/qualityInventory/all';
  const body = { description: '临边缺护栏' };
  await requestJSON('/quality/2001/qualityInventory/all?page=0', { method: 'GET' });
  await client.saveCacheForm({
    url: '/quality/2001/qualityInspection/commit',
    method: 'POST',
    dataType: 'quality',
    body,
  });
  // The project is 2002 when the request starts and 2001 again before its reply is there. The path
  // is compared with the open project when the reply is completed, so the new record of 2001 is
  // not added.
  const leaveWhileLoading = async () => {
    storage.saveProject(2002, '');
    const list = requestJSON<BillPage>(`${path}?page=0`, { method: 'GET' });
    storage.saveProject(2001, '');
    return (await list)?.data.content;
  };
  expect(await leaveWhileLoading()).not.toContainEqual(expect.objectContaining(body));
  await server.loseReply(path);
  await expect(leaveWhileLoading()).rejects.toThrow('网络');
  await (await client.TaskManager.formDataTaskQueue()).clearTask();
});

/** Resolves when the device can answer this request. */
const isKnown = async (path: string): Promise<void> => {
  // Null means that the device has no answer yet. Details arrive in the background, so it asks
  // until they are there; a path that never becomes known makes the test run into its time limit.
  while ((await client.requestJSON(path, {})) === null) await new Promise(setImmediate);
};

const asForeman = async () => {
  storage.saveLoginToken(await server.login('ligong'), '9041');
  storage.saveTenant('41');
  client.allowOffline(true);
};

type Detail = { inspectionInfo: { responsibleUserFirstBrowseTime?: number }; progressInfos: { id: number }[] };

test('a list that was never opened online shows the downloaded to-dos of the user offline', async () => {
  await asForeman();
  const requestJSON = asking();
  const queue = await client.loadTaskDataQuene(false);
  await new Promise<void>((done) => void queue.startAllTask(client.TaskItemStates.all, (_ok, end) => end && done()));
  const list = '/quality/2001/qualityInventory/all';
  await server.loseReply(list, { always: true });
  // The reply is lost on the very first request for this list, so the rows can come only from the
  // downloaded to-dos. More rows are allowed, but no to-do may be missing.
  const found = await requestJSON<BillPage>(`${list}?page=0&size=30`, { method: 'GET' });
  const todos = queue.taskItems.filter(({ dataType }) => dataType === 'quality').map(({ formId }) => Number(formId));
  expect(todos.length).toBeGreaterThan(0);
  expect(found?.data.content.map(({ id }) => id)).toEqual(expect.arrayContaining(todos));
  await queue.clearTask();
});

test.each([
  ['/quality/2001/qualityInventory', '/all?page=0&size=30&', '{id}/detail'],
  ['/safety/2001/safetyInventory', '/all?page=0&size=30&', '{id}/detail'],
  ['/statistic/2001/projectInspections', '?page=0&size=30&', '{inspectionType}/{id}'],
])(
  'if the network is lost in the list of %s, the user can answer bills that were not opened yet',
  async (root, list, page) => {
    await asForeman();
    const requestJSON = asking();
    const read = async <T>(path: string) => (await requestJSON<T>(path, { method: 'GET' }))?.data;
    const bills = (await read<BillPage>(`${root}${list}qcState=unrectified&sources=REVIEWER`))?.content ?? [];
    // Fills the names in braces from the bill: for a bill 7001 of type qualityInspections,
    // {inspectionType}/{id} becomes qualityInspections/7001.
    const paths = bills.map((bill) => `${root}/${page.replace(/{(\w+)}/g, (_, name) => Object(bill)[name])}`);
    expect(paths.length).toBeGreaterThan(0);
    await Promise.all(paths.map(isKnown));
    const steps = (detail?: Detail) => detail?.progressInfos.map(({ id }) => id);
    // Seeing a new bill in a list does not count as opening it.
    const inspector = await server.as('zhangjian');
    const details = await Promise.all(paths.map(async (path) => (await inspector(path)).json<Detail>()));
    // Only bills without steps count as untouched. A time of first browsing on one of them would
    // mean that fetching it in advance was taken for opening it.
    const untouched = details.filter(({ progressInfos }) => !progressInfos.length);
    expect(untouched.filter(({ inspectionInfo }) => inspectionInfo.responsibleUserFirstBrowseTime)).toEqual([]);
    const ask = await server.as('ligong');
    const present = await Promise.all(paths.map(async (path) => steps((await ask(path)).json())));
    const [first = ''] = paths;
    await server.loseReply(first, { always: true });
    expect(await Promise.all(paths.map(async (path) => steps(await read(path))))).toEqual(present);
  },
);

test('without a network the places of a loaded list can be checked; the list of another section fails', async () => {
  storage.saveLoginToken(await server.login('zhangjian'), '9031');
  client.allowOffline(true);
  const requestJSON = asking();
  const read = async <T>(path: string) => (await requestJSON<T>(path, { method: 'GET' }))?.data;
  const list = (section: number) => read<{ id: number }[]>(`${formsPath}?segmentId=${section}&typeId=71`);
  const listed = await list(1);
  const due = `${formsPath}/${listed?.[0]?.id}/currentProcedure`;
  // Loading the list also brings the current procedure of its place, but perhaps later than the
  // list itself. Losing replies before it has arrived would leave the device without an answer.
  await isKnown(due);
  const { procedureId } = (await read<{ procedureId: number }>(due)) ?? {};
  for (const path of [formsPath, `${formsPath}/:id/currentProcedure`]) await server.loseReply(path, { always: true });
  expect(await list(1)).toMatchObject([{ id: listed?.[0]?.id }]);
  expect(await read(due)).toMatchObject({ procedureId });
  // Section 2 was never loaded. An empty list would claim that it has no places, so an error is
  // expected.
  await expect(list(2)).rejects.toThrow('网络');
});
