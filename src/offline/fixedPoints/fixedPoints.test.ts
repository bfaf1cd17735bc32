/*
 * Checks the offline store, the download and the sending of visits against a local server, with
 * requests, lost replies and faults that go through the real client code. Each test starts from a
 * freshly reset server, a login as member 41 and a new download of the tasks. It then saves visits
 * through the store, runs `asyncFixPoint` and compares three things: what still waits on the
 * device, what the server holds and what the user was told. The tests share the server, the login
 * and the stores on the device, so they depend on the preparation before each one and cannot run
 * side by side.
 */
import { formatDate } from '#/core/date';
import { query } from '#/transport/query';
import { startServerForClient } from '#/transport/testing/localServer';
import type { Submission } from '.';

/**
 * Only the types are imported at the top. The modules themselves are loaded with `require` once
 * the server has started, so nothing may use these variables outside of hooks, tests and the
 * helpers they call.
 */
let server: Awaited<ReturnType<typeof startServerForClient>>;
let storage: typeof import('#/core/session').storage;
let offline: typeof import('.');
/**
 * Receives the text of every `Toast.info`. Failures arrive here too, with 2 as a second argument,
 * while the notes on start and completion have the text alone.
 */
const told = jest.fn();

beforeAll(async () => {
  URL.createObjectURL = () => 'blob:photo';
  server = await startServerForClient();
  ({ storage } = require('#/core/session') as typeof import('#/core/session'));
  const { Toast } = require('#/widgets/overlay/Toast') as typeof import('#/widgets/overlay/Toast');
  jest.spyOn(Toast, 'info').mockImplementation(told);
  offline = require('.') as typeof import('.');
});
afterAll(async () => {
  // The client would go on trying to send what is left.
  for (const id of [8001, 8002, 8003]) await (await open()).discard(id);
  await offline.keepSendingFixPoints();
  await server.close();
});

/**
 * Also sets the project back to 2001, because some tests leave 2002 open. The member id matters
 * most: `asyncFixPoint` keeps one run for each member.
 */
const enterAs = async (account: string, memberId: string) => {
  storage.saveLoginToken(await server.login(account), `90${memberId}`);
  storage.saveLastTenant('101');
  storage.saveTenant(memberId);
  storage.saveProject(2001, '');
};

/**
 * Numbers the tests, so that keys never repeat between them. In the third test, the visit to 8001
 * has the key `visit-8001-3`. Two saves for one task within a test share their key.
 */
let time = 0;

beforeEach(async () => {
  await server.reset();
  await server.clearFaults();
  told.mockClear();
  time += 1;
  await enterAs('ligong', '41');
  await offline.downloadList('2001');
  // A download keeps visits that wait to be sent, so those left by the previous test have to be
  // discarded separately.
  for (const id of [8001, 8002, 8003]) await (await open()).discard(id);
});

const photo = () => ({ name: '护栏.jpg', length: 3, file: new Blob(['jpg']), randomKey: `photo-${time}` });
/**
 * Without `qualified` the visit is a draft and the task stays open. With `true` or `false` it is a
 * result, and the task counts as committed.
 */
const visit = (inspectionId: number, props: object) => ({
  projectId: '2001',
  inspectionId,
  submitKey: `visit-${inspectionId}-${time}`,
  props: { description: '护栏松动', files: [photo()], ...props } as Submission['props'],
});
/**
 * Opens the store anew for each call, because it belongs to the user who is logged in at that
 * moment. A store kept from before `enterAs` would show the records of the previous user.
 */
const open = () => offline.FixPointOfflineStore.open('2001');
const save = async (...made: Parameters<typeof visit>) => (await open()).saveFixPointInfoById(visit(...made));
const waiting = async () => (await open()).getAsyncFixPointList();
const idsIn = async (state?: string) => (await (await open()).queryList({ state })).content.map(({ id }) => id);

const tasks = '/safety/2001/fixedPointInspectionTasks';
const task = '/safety/:projectId/fixedPointInspectionTasks/:id';
const onServer = async (id: number) =>
  (await (await server.as('ligong'))(`${tasks}/${id}`)).json<Record<string, unknown>>();
/**
 * Submits a result past the client, so the device learns of it only by a download or by the reply
 * to its own attempt.
 */
const handIn = async (id: number, files: object[]) => {
  const body = { description: '正常', files, qualified: true };
  await (await server.as('ligong'))(`${tasks}/${id}`, { method: 'PUT', body });
};
/**
 * Counts requests that arrived at the server, including those whose reply was lost or replaced by
 * a fault.
 */
const count = async (method: string, ending: string) =>
  (await server.requests()).filter((one) => one.method === method && one.path.endsWith(ending)).length;

/** A photo that a form could not upload before its network was lost. */
const leftPhoto = async () => {
  // The id of the file on the device takes the place of `objectId`, so the photo looks uploaded
  // and the upload loop in `storeFiles` skips it. Only the search for local ids in the finished
  // record finds it.
  const { saveCacheFilePfo } = require('../waitingForms') as typeof import('../waitingForms');
  const { id, ...taken } = (await saveCacheFilePfo(photo())).data;
  return { ...taken, objectId: id };
};

test('photos and videos that a form has left on the device are sent with a visit, whatever project is open by then', async () => {
  // The upload result alone would lack the target, so `storeFiles` adds it again from the original
  // entry. The expectation on `targetId` below covers this.
  const video = { ...(await leftPhoto()), targetId: '2001', targetType: '', uploadId: '' };
  await save(8001, { qualified: true, files: [await leftPhoto()], videos: [video] });
  // A refused visit may wait for weeks.
  const clock = jest.spyOn(Date, 'now').mockReturnValue(Date.now() + 8 * 24 * 3_600_000);
  // The clock stands eight days ahead while downloads are cleared. The files of a waiting visit
  // must outlast this, or the record would be sent with ids that lead to nothing.
  await (require('../clearCache') as typeof import('../clearCache')).clearDownloads();
  clock.mockRestore();
  // The files have to be found by the project of the visit, not by the one that is open.
  storage.saveProject(2002, '');
  await offline.asyncFixPoint();
  const stored = { objectId: expect.stringMatching(/^ob-/) };
  expect(await onServer(8001)).toMatchObject({
    committed: 1,
    files: [stored],
    videos: [{ ...stored, targetId: '2001' }],
  });
});

test('a visit is sent even if the forms on the device cannot be read', async () => {
  const { projectQueues } = require('../projectQueues') as typeof import('../projectQueues');
  // This photo carries its own blob. After its upload no local id is left in the record, so
  // `storeFiles` returns before it needs the forms.
  const reading = jest.spyOn(projectQueues(), 'loadForms').mockRejectedValue(new SyntaxError());
  await save(8001, { qualified: true });
  await offline.asyncFixPoint();
  reading.mockRestore();
  expect(await onServer(8001)).toMatchObject({ committed: 1 });
});

test('the days of a filter select the same tasks offline as online', async () => {
  const ask = await server.as('ligong');
  const { taskStartDate } = await onServer(8005);
  // The record of an earlier day was begun today.
  await ask(`${tasks}/8005`, { method: 'PUT', body: { description: '待补照片', files: [] } });
  await offline.downloadList('2001');
  const day = formatDate(taskStartDate as number, 'yyyy-MM-dd');
  const [start, end] = [`${day} 00:00:00`, `${day} 23:59:59`];
  for (const days of [
    { startDate: start, endDate: end },
    { createStartDate: start, createEndDate: end },
  ]) {
    const online = (await ask(`${tasks}?${query({ state: '2', ...days })}`)).json<{ id: number }[]>();
    expect(online.map(({ id }) => id)).toEqual([8005]);
    // No state is given here, so the days alone must single out the late task, under either pair
    // of names.
    const { content } = await (await open()).queryList(days);
    expect(content.map(({ id }) => id)).toEqual([8005]);
  }
});

test('a visit that was submitted offline reaches the server once, with its photo', async () => {
  expect(await idsIn('0')).toEqual([8001, 8002, 8003, 8004]);
  expect(await idsIn()).toContain(8005);
  expect(await save(8001, { qualified: false })).toBe(true);
  // Neither a later draft nor the next download can withdraw a result.
  expect(await save(8001, {})).toBe(false);
  // The server still lists 8001 as open at this point. The download must not overwrite the state
  // of the waiting result.
  await offline.downloadList('2001');
  expect(await idsIn('1')).toEqual([8001]);
  const found = async (qualified: string) =>
    (await (await open()).queryList({ qualified })).content.map(({ id }) => id);
  expect([await found('false'), await found('true')]).toEqual([[8001], []]);

  // Another project is open, and the reply is lost.
  storage.saveProject(2002, '');
  // The server carries out the request, but the client gets no answer. It cannot know the outcome,
  // so the visit keeps waiting without a problem.
  await server.loseReply(task, { method: 'PUT' });
  await offline.asyncFixPoint();
  expect(told).not.toHaveBeenCalledWith('定点巡视离线数据同步完成！');
  expect(await waiting()).toMatchObject([{ problem: '' }]);

  // Both calls get the same promise from `runs`. Together with the try whose reply was lost, this
  // makes two PUT requests, not three.
  await Promise.all([offline.asyncFixPoint(), offline.asyncFixPoint()]);
  expect(told).toHaveBeenCalledWith('定点巡视离线数据同步完成！');
  expect(await onServer(8001)).toMatchObject({
    committed: 1,
    qualified: false,
    description: '护栏松动',
    files: [{ objectId: expect.any(String), name: '护栏.jpg' }],
  });
  expect(await count('PUT', '/8001')).toBe(2);
  // The photo was noted as uploaded in the first run, so the second one asks for no further
  // upload.
  expect(await count('POST', '/operationCode')).toBe(1);
  expect(await waiting()).toEqual([]);
});

test('a refused visit stays with its photos until the user discards it, and all reasons are shown', async () => {
  await save(8001, { qualified: true });
  await save(8002, { qualified: true });
  // The task is now committed with a photo that is not the user's. `hasFilesOf` therefore fails,
  // and the refusal counts as real instead of as an earlier try that arrived.
  await handIn(8002, [{ objectId: 'ob-1' }]);
  // A proxy that does not know the address says nothing about the visit.
  await server.fail(task.replace(':id', '8001'), { method: 'PUT', status: 404, body: '<html>' });
  await offline.asyncFixPoint();
  expect(told).toHaveBeenLastCalledWith(expect.stringMatching(/基坑东侧 .*；2号塔吊 该任务已提交$/), 2);
  expect(await waiting()).toMatchObject([{ problem: '' }, { problem: '该任务已提交' }]);
  const refused = await (await open()).getFixPointInspectionDetail(8002);
  expect(refused).toMatchObject({ description: '护栏松动', files: [{ objectId: expect.any(String) }], committed: 1 });

  told.mockClear();
  await offline.asyncFixPoint();
  // The 404 applied to one request only, so 8001 gets through now. 8002 is tried again and refused
  // for the same reason, which is not reported twice because it equals the stored problem.
  expect(await waiting()).toMatchObject([{ inspectionId: '8002' }]);
  await offline.asyncFixPoint();
  expect(told.mock.calls.flat().join()).not.toContain('该任务已提交');
  await (await open()).discard(8002);
  expect(await waiting()).toEqual([]);
});

test('a visit waits if the server returns no task to compare it with', async () => {
  const opened = { description: '待复核' };
  // `opened` makes `send` load the task before it submits. Without a usable reply, a conflict can
  // neither be found nor excluded, so the visit must not be marked as refused.
  await (await open()).saveFixPointInfoById({ ...visit(8001, { qualified: true }), opened });
  await server.fail(task, { method: 'GET', status: 200, body: {} });
  await offline.asyncFixPoint();
  expect(told.mock.calls.flat().join()).not.toContain('他人');
  expect(await waiting()).toMatchObject([{ problem: '', name: expect.stringContaining('基坑东侧') }]);
});

test.each([200, 400, 500])('a visit that the server refuses with status %s can be corrected', async (status) => {
  await save(8001, { qualified: true });
  // With status 200 the refusal is visible only in the body. In all three cases the server's
  // message becomes the problem of the visit.
  await server.fail(task, { method: 'PUT', status, body: { code: '500', message: '请说明箱门状态' } });
  await offline.asyncFixPoint();
  expect(await waiting()).toMatchObject([{ problem: '请说明箱门状态' }]);
});

test.each([
  ['the login page of a network', 200],
  ['a gateway without a server behind it', 502],
])('a visit that meets %s is reported once, and sent later', async (_, status) => {
  await save(8001, { qualified: true });
  await server.fail(task, { method: 'PUT', status, body: '<html>', always: true });
  await offline.asyncFixPoint();
  expect(told).toHaveBeenLastCalledWith(expect.stringContaining('基坑东侧'), 2);
  told.mockClear();
  // The revision is in `unanswered` since the first run, so this run shows neither the start note
  // nor the same failure again. It is also why the later success is announced, although the visit
  // is no longer news.
  await offline.asyncFixPoint();
  expect(told).not.toHaveBeenCalled();
  await server.clearFaults();
  await offline.asyncFixPoint();
  expect(told).toHaveBeenCalledWith('定点巡视离线数据同步完成！');
  expect(await waiting()).toEqual([]);
});

test('a visit never silently replaces what a colleague has recorded meanwhile', async () => {
  const opened = { description: '', files: [] };
  const made = visit(8001, { description: '东侧正常' });
  await (await open()).saveFixPointInfoById({ ...made, opened });
  // The comparison goes by content, not by account. The server now has 西侧松动 without files, which
  // equals neither the empty opened record nor the own 东侧正常, and nothing was sent before, so the
  // visit is refused.
  await (await server.as('ligong'))(`${tasks}/8001`, { method: 'PUT', body: { description: '西侧松动', files: [] } });
  await offline.asyncFixPoint();
  expect(await waiting()).toMatchObject([{ problem: expect.stringContaining('已被他人修改') }]);
  expect(await onServer(8001)).toMatchObject({ description: '西侧松动' });
  // After reading this, the user can decide to replace the record.
  await (await open()).saveFixPointInfoById({ ...made, opened });
  await offline.asyncFixPoint();
  expect(await onServer(8001)).toMatchObject({ description: '东侧正常' });
});

test('the photos of a waiting visit survive the forms in which they were taken and viewed', async () => {
  const { removeRecord, setRecord } =
    require('#/platform/storage/keptRecord') as typeof import('#/platform/storage/keptRecord');
  const closeForm = async (files: unknown) => {
    await setRecord('form', { files });
    return () => removeRecord('form');
  };
  const made = visit(8002, { description: '待复核' });
  const leave = await closeForm(made.props.files);
  await (await open()).saveFixPointInfoById(made);
  await leave();
  const shown = await (await open()).getFixPointInspectionDetail(8002);
  // Viewing a waiting visit hands its files to another form. Closing that one must not take them
  // from the store either.
  await (await closeForm(shown?.files))();
  const again = await (await open()).getFixPointInspectionDetail(8002);
  expect(again?.files).toMatchObject([{ name: '护栏.jpg', file: expect.any(Blob) }]);
});

test.each([
  ['', async () => photo()],
  [', with a photo that its form has left on the device', leftPhoto],
])('a visit that has arrived counts as sent, even if the server refuses it the next time%s', async (_what, take) => {
  await save(8001, { qualified: true, files: [await take()] });
  await server.fail(task, { method: 'PUT', status: 503 });
  await offline.asyncFixPoint();
  // The ids of the photos arise during the upload, so they are read from the request that failed.
  // Submitting the same ids makes the server look as if that try had arrived.
  const sent = (await server.requests()).findLast(({ method }) => method === 'PUT');
  await handIn(8001, JSON.parse(sent?.body ?? '').files);
  await offline.asyncFixPoint();
  expect(await waiting()).toEqual([]);
});

test('a user who continues a form during or after its sending has no conflict with the own record', async () => {
  // Read once and passed with each save, as by a form that stays open. Later records on the server
  // are recognised as the user's own only through the texts noted by `noteSent`.
  const opened = await onServer(8002);
  const go = async (props: object) => (await open()).saveFixPointInfoById({ ...visit(8002, props), opened });
  await go({ description: '待复核' });
  await server.delay(task, 300, { method: 'PUT' });
  const run = offline.asyncFixPoint();
  // Waits until the request is under way, so that the next save falls into the sending. It gets a
  // new revision, which the same run picks up in its next round.
  while (!(await count('PUT', '/8002'))) await new Promise((done) => setTimeout(done, 20));
  await go({ description: '复核中' });
  await run;
  expect(await waiting()).toEqual([]);
  await go({ description: '已复核', qualified: true });
  await offline.asyncFixPoint();
  expect(await waiting()).toEqual([]);
  expect(await onServer(8002)).toMatchObject({ description: '已复核', committed: 1 });
});

test('a slow download of the tasks brings back no record from before a visit that was sent meanwhile', async () => {
  // The details of changed tasks are downloaded.
  const body = { description: '箱门未关', files: [] };
  for (const id of [8002, 8003]) await (await server.as('ligong'))(`${tasks}/${id}`, { method: 'PUT', body });
  await server.delay(task.replace(':id', '8003'), 500, { method: 'GET' });
  const download = offline.downloadList('2001');
  // By now the list and the detail of 8002 have been fetched, both from before the visits below.
  // These are sent while the download still waits for 8003, so its data is outdated when it
  // reaches `replace`.
  while (!(await count('GET', '/8003'))) await new Promise((done) => setTimeout(done, 20));
  await save(8001, { qualified: true });
  await save(8002, { description: '箱门已关' });
  await offline.asyncFixPoint();
  await download;
  expect(await idsIn('0')).toEqual([8002, 8003, 8004]);
  expect(await (await open()).getFixPointInspectionDetail(8002)).toMatchObject({ description: '箱门已关' });
});

test('the records of another user of the device are not sent', async () => {
  await save(8001, { qualified: true });
  await server.delay('/kelvo/attachment/operationCode', 300);
  const run = offline.asyncFixPoint().catch(() => undefined);
  // The upload has begun, so the first check of the owner has passed. The change of user must be
  // noticed by a later check, before the record is submitted.
  while (!(await count('POST', '/operationCode'))) await new Promise((done) => setTimeout(done, 20));
  await enterAs('wangwu', '61');
  expect(await idsIn()).toEqual([]);
  await offline.downloadList('2001');
  await save(8002, { qualified: true });
  await offline.asyncFixPoint();
  // Only after the first user's run has ended is it certain that no request for 8001 will follow.
  await run;
  expect(await count('PUT', '/8001')).toBe(0);
  expect(await count('PUT', '/8002')).toBe(1);
  // The preparation of the next test discards visits of member 41 only.
  await (await open()).discard(8002);
  await enterAs('ligong', '41');
  expect(await waiting()).toMatchObject([{ inspectionId: '8001' }]);
});

test('the tasks on the device survive a failed download, and the next one updates them all', async () => {
  await save(8003, { description: '待复核' });
  expect(await (await open()).getFixPointInspectionDetail(8003)).toMatchObject({
    committed: 0,
    description: '待复核',
    files: [{ name: '护栏.jpg', file: expect.any(Blob) }],
  });
  expect(await save(9999, {})).toBe(false);
  await server.fail('/safety/:projectId/fixedPointInspectionTasks', { status: 401, always: true });
  // The error arises while the lists are loaded, before `replace` is called, so the stored tasks
  // stay as they were.
  await expect(offline.downloadList('2001')).rejects.toThrow();
  expect(await idsIn('0')).toEqual([8001, 8002, 8003, 8004]);

  await server.clearFaults();
  // A saved record has its photo, and a detail that cannot be loaded does not prevent the others.
  const body = { description: '箱门已关', files: [{ objectId: 'ob-1' }] };
  await (await server.as('ligong'))(`${tasks}/8002`, { method: 'PUT', body });
  await handIn(8001, [{ objectId: 'ob-1' }]);
  // If this detail is requested, the error is caught for this task alone. The task is stored from
  // its list entry and stays among the open ones.
  await server.fail(task.replace(':id', '8004'), { method: 'GET', status: 500 });
  await offline.downloadList('2001');
  expect(await idsIn('0')).toEqual([8002, 8003, 8004]);
  expect(await (await open()).getFixPointInspectionDetail(8002)).toMatchObject({
    description: '箱门已关',
    files: [{ objectId: 'ob-1', url: 'blob:photo' }],
  });
});
