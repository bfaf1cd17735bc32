/*
 * The tests run the offline client against a local server: they queue forms, send them, and
 * compare what the queue, the to-dos and the server then hold. The server and the login storage
 * are shared by the whole run, and `beforeEach` puts both into a known state. The variable
 * `client` is replaced by each `client = restart()`, and the helpers read it when they are called,
 * so they work with the newest client. A restarted client knows just what was stored, so checks
 * after a restart are about the device and not about memory. Requests are often held open on
 * purpose, so that something can happen while a form is on its way.
 */
import { fillDisk } from '#/platform/testing/browserStorage';
import { startServerForClient } from '#/transport/testing/localServer';
import { restarter } from '../testing/restart';

let server: Awaited<ReturnType<typeof startServerForClient>>;
let restart: ReturnType<typeof restarter>;
let client: ReturnType<typeof restart>;
let storage: typeof import('#/core/session').storage;
const told = jest.fn();

// The server starts first, and the session and toast modules are loaded with `require` after it.
// An `import` at the top would load them before this function runs, so only their types are named
// there.
beforeAll(async () => {
  server = await startServerForClient();
  restart = restarter();
  ({ storage } = require('#/core/session') as typeof import('#/core/session'));
  const { Toast } = require('#/widgets/overlay/Toast') as typeof import('#/widgets/overlay/Toast');
  // Toast messages end up in `told`, so a test can check the text and the arguments that the user
  // would have been shown.
  jest.spyOn(Toast, 'aside').mockImplementation(told);
});
afterAll(() => server.close());

/**
 * One number serves as the id of the record, of its inspection and of its flaw. The to-do about it
 * is therefore found as `quality-20001`.
 */
const id = 20_001;
const rectify = '/quality/2001/qualityRectification/commit';
/**
 * The form has no `submitKey`, so a second call is a second form about the same record and not a
 * correction of the first. Tests that correct a form pass the same `submitKey` twice instead.
 */
const answer = () =>
  client.saveCacheForm({
    url: rectify,
    method: 'post',
    formId: id,
    dataType: 'quality',
    body: { inspectionId: id, flawId: id, description: '已修补' },
  });

const todo = async () => (await client.TaskManager.taskDataTaskQueue()).findTask(`quality-${id}`);
const forms = () => client.TaskManager.formDataTaskQueue();
/**
 * This answers at once from the queues that are loaded, so a test must have opened them before.
 * The kind has to be given as well, because forms are compared by `dataType` and id together.
 */
const refusal = () => client.checkCacheFormInfo(id, 'quality');

/**
 * Sends the waiting forms and resolves at the first callback that has a message. Callbacks without
 * one are passed over, and if none with a message came, the test would hang until its timeout.
 * Forms that have failed are in another state, so they need `startTask` or a start with the state
 * `failed`.
 */
const send = async () => {
  const queue = await forms();
  await new Promise((done) => {
    queue.startAllTask(client.TaskItemStates.formPending, (_ok, message) => message && done(message));
  });
};

/** Loads the current to-dos from the server, which is not possible in offline mode. */
const askForTodos = async () => {
  // Offline mode is turned on again in `finally`, so it is on afterwards even if the server gave
  // no list. A test that needs the online behaviour must turn it off after calling this.
  client.setOfflineModal(false);
  return client.loadTaskDataQuene(false).finally(() => client.setOfflineModal(true));
};

// The order matters. The user, tenant and project are stored before a queue is opened, because a
// queue belongs to them. Both queues are emptied before the to-dos are loaded, so that no form or
// state of the previous test is left. The last step leaves offline mode on, which is how every
// test begins.
beforeEach(async () => {
  await server.reset();
  client = restart();
  storage.saveLoginToken(await server.login('ligong'), '9041');
  storage.saveLastTenant('101');
  storage.saveProject(2001, '');
  client.setOfflineModal(false);
  await (await forms()).clearTask();
  await (await client.TaskManager.taskDataTaskQueue()).clearTask();
  await askForTodos();
});

test('a to-do accepts one form: it opens again if that is deleted, and stays closed after it was sent', async () => {
  expect(refusal()).toBe('');
  const { reasonOf } = require('#/transport/showFailure') as typeof import('#/transport/showFailure');
  // Both forms are begun before either is stored, so the check and the storing must not be
  // separable. If both were accepted, `second` would be an array and the comparison would fail.
  const second = await Promise.all([answer(), answer()]).catch((error) => reasonOf(error, '提交失败'));
  expect(second).toBe('已经存在为同步单据，不支持重复操作，请处理后重试');
  // After a restart the refusal has to come from the stored form, since nothing of the first try
  // is left in memory.
  client = restart();
  await expect(answer()).rejects.toThrow('已经存在为同步单据，不支持重复操作，请处理后重试');
  await (await forms()).clearTask();
  expect(refusal()).toBe('');

  await answer();
  // The server refuses one request. The text in the queue differs from the one in the reply, which
  // shows that the client words this message itself. A refused form stays in the queue and blocks
  // the to-do with a different reason than a waiting one.
  await server.fail(rectify, { status: 400, body: { message: '整改单已存在，请勿重复提交！' } });
  await send();
  expect((await forms()).taskItems).toMatchObject([
    { errorMsg: '该单据已存在，请勿重复提交!', taskItemState: { code: 'failed' } },
  ]);
  expect(refusal()).toBe('已经存在同步失败单据，请处理后重试');
  // The prepared refusal was used up by the first try, so this one reaches the normal answer of
  // the server. `startTask` may return before the form is sent, hence the loop, which gives way to
  // the network with `setImmediate` in each round.
  await (await forms()).startTask({ id: (await forms()).taskItems[0]?.id ?? '' });
  while ((await forms()).isRunning) await new Promise(setImmediate);
  // With the sent form deleted, `findUnsentForm` finds nothing, and the state that is stored in
  // the to-do decides. It must say 已同步 after the restart, or the user could answer the same to-do
  // twice.
  await (await forms()).clearTask(client.TaskItemStates.synchronized);
  client = restart();
  expect((await todo())?.state?.name).toBe('已同步');
  expect(refusal()).toBe('已经存在已经同步单据，不支持重复操作，请处理后重试');
});

// The update time 1 makes the stored to-do older than the one on the server, so the next load
// marks it with `isDataUpdate`. That mark must not replace the state 待同步, which is what keeps a
// second form out.
test('a to-do that changes on the server while its form waits still accepts no second one', async () => {
  await answer();
  const queue = await client.TaskManager.taskDataTaskQueue();
  await queue.saveTask(
    Object.assign((await todo()) ?? {}, { updateTime: 1 }) as NonNullable<(typeof queue.taskItems)[0]>,
  );
  await askForTodos();
  expect(await todo()).toMatchObject({ isDataUpdate: true, state: { name: '待同步' } });
  await expect(answer()).rejects.toThrow('已经存在为同步单据');
});

// Neither form has a `dataType`, so the comparison with `quality` fails for both although their id
// is 20001, too. The to-do has no state either, and the reason stays empty.
test('web modules may queue forms about records with the same id without naming their kind', async () => {
  client.setOfflineModal(true);
  const save = (url: string) => client.saveCacheForm({ url, method: 'PUT', formId: id, body: { text: '已巡查' } });
  await save(`/diary/2001/entries/${id}`);
  await save(`/tower-cranes/2001/checks/${id}`);
  expect((await forms()).taskItems).toHaveLength(2);
  // The to-do is about another record with this id.
  expect(refusal()).toBe('');
});

// This form has neither `formId` nor `dataType`, just the `dataKey` of the to-do as `taskId`. The
// queue has to find the to-do by that key, both to mark it as 待同步 and to refuse the second form.
test('a form of a web module that only names its to-do answers that to-do, which accepts no second one', async () => {
  client.setOfflineModal(true);
  const taskId = (await todo())?.dataKey;
  const save = () => client.saveCacheForm({ url: rectify, method: 'POST', taskId, body: { description: '已修补' } });
  await save();
  expect((await todo())?.state?.name).toBe('待同步');
  await expect(save()).rejects.toThrow('已经存在为同步单据');
});

// The delay of 50 ms keeps form 1 on its way while form 2 is deleted. Removing the file then waits
// until the sending has ended, so form 2 must leave the queue before its file is gone, or it would
// be sent as well.
test('a form that is deleted while others are sent is not sent, even if the device deletes slowly', async () => {
  const add = (formId: number) =>
    client.saveCacheForm({ url: rectify, method: 'POST', formId, dataType: 'quality', body: { inspectionId: formId } });
  await add(1);
  await add(2);
  await server.delay(rectify, 50);
  const sending = send();
  const files = require('#/platform/storage/files') as typeof import('#/platform/storage/files');
  // The real function is taken before the spy replaces it. Otherwise the replacement would call
  // itself.
  const { unlink } = files;
  const slowly = jest.spyOn(files, 'unlink').mockImplementation(async (path) => {
    await sending;
    await unlink(path);
  });
  const queue = await forms();
  // The deletion ends after `sending`, because it waits for the slow `unlink`. The requests read
  // below are therefore complete, and form 2 cannot follow later.
  await queue.deleteTask(...queue.taskItems.filter(({ formId }) => formId === 2));
  slowly.mockRestore();
  const sent = (await server.requests()).filter(({ path }) => path === rectify);
  expect(sent.map(({ body }) => JSON.parse(body).inspectionId)).toEqual([1]);
});

// First the disk is full while saving: both calls must reject with a readable text, and the
// restarted client must find no remains of a form. Then it is full while sending, so the new state
// of the form cannot be relied on to reach the device.
test('a full device stores no incomplete form and reports this, and its stored forms can still be sent', async () => {
  const photo = () => client.saveCacheFilePfo({ name: 'a.jpg', length: 3, file: new Blob(['abc']) });
  const { data } = await photo();
  const body = { inspectionId: id, flawId: id, description: '已修补', files: [{ objectId: data.id }] };
  const save = () => client.saveCacheForm({ url: rectify, method: 'POST', formId: id, dataType: 'quality', body });
  const isFull = '无法保存到设备，请清理存储空间后重试';
  fillDisk(true);
  await expect(photo()).rejects.toThrow(isFull);
  await expect(save()).rejects.toThrow(isFull);
  fillDisk(false);
  client = restart();
  expect((await forms()).taskItems).toEqual([]);

  await save();
  fillDisk(true);
  await send();
  fillDisk(false);
  expect((await forms()).taskItems).toMatchObject([{ taskItemState: { name: '已同步' } }]);
  client = restart();
  // Sending again after the restart must not create a second entry. `toMatchObject` compares the
  // length of arrays, so exactly one progress entry with the uploaded photo is accepted.
  await send();
  const detail = await (await server.as('ligong'))(`/quality/2001/qualityInventory/${id}/detail`);
  expect(detail.json()).toMatchObject({ progressInfos: [{ files: [{ objectId: expect.stringMatching(/^ob-/) }] }] });
});

// The path ends in `k_im_1` and tells nothing about the type, so `pdf` has to come from the name
// 施工方案.pdf.
test('a file that a form gets back after a restart keeps its type, although the stored copy has no ending', async () => {
  const { folders, writeFile } = require('#/platform/storage/files') as typeof import('#/platform/storage/files');
  const path = `${folders.documents}/waitingFiles/k_im_1`;
  await writeFile(path, 'abc');
  const { data } = await client.saveCacheFilePfo({ name: '施工方案.pdf', length: 3, path });
  expect(data.extension).toBe('pdf');
});

// The second client opens its queue before the first one sends, so its list still shows the form
// as waiting. `restart()` is not assigned to `client` here, and `send` goes on using the first
// one.
test('a form that another window has sent counts as sent here, too', async () => {
  const { data } = await client.saveCacheFilePfo({ name: 'a.jpg', length: 3, file: new Blob(['abc']) });
  const body = { inspectionId: id, flawId: id, description: '已修补', files: [{ objectId: data.id }] };
  await client.saveCacheForm({ url: rectify, method: 'POST', formId: id, dataType: 'quality', body });
  const other = restart();
  const theirs = await other.TaskManager.formDataTaskQueue();
  await send();
  await new Promise((done) => {
    theirs.startAllTask(other.TaskItemStates.formPending, (_ok, message) => message && done(message));
  });
  expect(theirs.taskItems).toMatchObject([{ taskItemState: { name: '已同步' } }]);
});

// An object without the expected data counts as an answer of the server, so the form fails with a
// message. The next test has replies that are no such answer, and there the form waits.
test('the user gets an understandable reason if a photo cannot be uploaded', async () => {
  const { data } = await client.saveCacheFilePfo({ name: 'a.jpg', length: 3, file: new Blob(['abc']) });
  const body = { inspectionId: id, files: [{ objectId: data.id }] };
  await client.saveCacheForm({ url: rectify, method: 'POST', formId: id, dataType: 'quality', body });
  await server.fail('/kelvo/attachment/operationCode', { status: 200, body: {} });
  await send();
  expect((await forms()).taskItems).toMatchObject([{ errorMsg: '上传文件失败' }]);
});

// The replies have status 200 but are empty or a web page, for the step before the upload and for
// the upload itself. If they counted as a refusal, the user would have to restart forms by hand
// that would go through later.
test.each([
  ['/kelvo/attachment/operationCode', null],
  ['/kelvo/attachment/operationCode', '<html>'],
  ['/pfo/v1/upload', null],
  ['/pfo/v1/upload', '<html>'],
])('a form whose photo gets the reply of a public Wi-Fi goes on waiting: %s %s', async (path, body) => {
  const { data } = await client.saveCacheFilePfo({ name: 'a.jpg', length: 3, file: new Blob(['abc']) });
  const form = { inspectionId: id, files: [{ objectId: data.id }] };
  await client.saveCacheForm({ url: rectify, method: 'POST', formId: id, dataType: 'quality', body: form });
  await server.fail(path, { status: 200, body });
  await send();
  expect((await forms()).taskItems).toMatchObject([{ taskItemState: { name: '待同步' } }]);
});

// `make` queues a new record, and `follow` queues a form about it, which names the record by its
// local id, an underscore before the id of the first form.
test('forms about a new record are deleted with it, and find it as long as it waits', async () => {
  const url = '/quality/2001/qualityInspection/commit';
  const make = () =>
    client.saveCacheForm({ url, method: 'POST', dataType: 'quality', body: { description: '渗水' }, proof: 'id' });
  const follow = ({ data }: Awaited<ReturnType<typeof make>>) =>
    client.saveCacheForm({ url: rectify, method: 'POST', formId: `_${data.id}`, body: {}, isOneOfMany: true });
  const queue = await forms();
  await follow(await make());
  // Deleting the first form empties the queue, because the second one is about a record that would
  // then not exist anywhere.
  await queue.deleteTask(...queue.taskItems.slice(0, 1));
  expect(queue.taskItems).toEqual([]);

  await follow(await make());
  const [maker] = queue.taskItems;
  // The first form is ended without the server. Clearing the sent ones must still leave both,
  // since the waiting form refers to the first by its local id. Clearing without a state removes
  // them together.
  if (maker) await queue.endTask(maker);
  await queue.clearTask(client.TaskItemStates.synchronized);
  expect(queue.taskItems).toHaveLength(2);
  await queue.clearTask();
  expect(queue.taskItems).toEqual([]);
});

// The second form starts with a local id in `formId` and in its body. Both must be 9101 on the
// device before the request goes out, because the form that got this id from the server may be
// deleted a moment later.
test("a form keeps the server's id of its record while it is being sent, since the log may be cleared then", async () => {
  const url = '/quality/2001/qualityInspection/commit';
  const { data } = await client.saveCacheForm({ url, method: 'POST', dataType: 'quality', body: {}, proof: 'id' });
  const step = { url: rectify, method: 'POST', dataType: 'quality', isOneOfMany: true };
  await client.saveCacheForm({ ...step, formId: `_${data.id}`, body: { inspectionId: `_${data.id}` } });
  await server.fail(url, { status: 200, body: { id: 9101 } });
  await server.delay(rectify, 200);
  const sending = send();
  // The loop ends when the server has the second request, which it holds for 200 ms. By then the
  // first form is sent, so it can be cleared, and the restart reads the device in the middle of
  // the sending.
  while (!(await server.requests()).some(({ path }) => path === rectify)) await new Promise(setImmediate);
  await (await forms()).clearTask(client.TaskItemStates.synchronized);
  // The client ends before the reply.
  const stored = (await restart().TaskManager.formDataTaskQueue()).taskItems;
  expect(stored).toMatchObject([{ formId: 9101, body: { inspectionId: 9101 }, taskItemState: { name: '待同步' } }]);
  // The old client finishes here, so that its request does not run into the next test.
  await sending;
});

// The first form gets the id 9103, but storing it in the second one fails, and the page with
// status 502 leaves that form waiting. After the log is cleared and the client restarted, the id
// has to be known from elsewhere, or the body would still name the local one.
test('a form about a new record is sent even if the device could not store the id and the log was cleared', async () => {
  const url = '/quality/2001/qualityInspection/commit';
  const { data } = await client.saveCacheForm({ url, method: 'POST', dataType: 'quality', body: {}, proof: 'id' });
  const step = { url: rectify, method: 'POST', dataType: 'quality', isOneOfMany: true };
  await client.saveCacheForm({ ...step, formId: `_${data.id}`, body: { inspectionId: `_${data.id}` } });
  await server.fail(url, { status: 200, body: { id: 9103 } });
  await server.fail(rectify, { status: 502, body: '<html>' });
  const queue = await forms();
  const { saveTask } = queue;
  // The replacement refuses just those writes that carry the new id, and passes others on with the
  // queue as `this`. It belongs to this queue object, so the restarted client stores normally.
  queue.saveTask = async (form) => {
    if (form.formId === 9103) throw new Error('The device is full');
    return saveTask.call(queue, form);
  };
  await send();
  await queue.clearTask(client.TaskItemStates.synchronized);
  client = restart();
  await server.fail(rectify, { status: 200, body: {} });
  await send();
  expect((await forms()).taskItems).toMatchObject([
    { body: { inspectionId: 9103 }, taskItemState: { name: '已同步' } },
  ]);
});

// The link between both ids must outlive the form, in memory as well as on the device, so the loop
// asks once before and once after a restart. `serverId` turns the local id into 9102, and
// `idBeforeSending` turns 9102 back for `quality`. For `safety` no created record matches, and the
// id comes back unchanged.
test('a record that was created on the device is still found by its local id when the log was cleared', async () => {
  const url = '/quality/2001/qualityInspection/commit';
  const { data } = await client.saveCacheForm({ url, method: 'POST', dataType: 'quality', body: {}, proof: 'id' });
  await server.fail(url, { status: 200, body: { id: 9102 } });
  await send();
  await (await forms()).clearTask(client.TaskItemStates.synchronized);
  for (const isRestarted of [false, true]) {
    if (isRestarted) client = restart();
    expect((await forms()).taskItems).toEqual([]);
    const { idBeforeSending, serverId } = require('./findUnsentForm') as typeof import('./findUnsentForm');
    expect([serverId(`_${data.id}`), idBeforeSending('quality', 9102)]).toEqual([9102, `_${data.id}`]);
    expect(idBeforeSending('safety', 9102)).toBe(9102);
  }
});

// The note depends on what the last tries left open. A form that was never sent has none, a lost
// reply causes it and it survives a restart, and a clear refusal removes it, because then the
// server has certainly not taken the form.
test('before a form is discarded, the user is told that the server may have it, if a try got no reply', async () => {
  const { unansweredNote } = require('./unansweredNote') as typeof import('./unansweredNote');
  const isUnheard = async () => unansweredNote((await forms()).taskItems) !== '';
  await answer();
  expect(await isUnheard()).toBe(false);
  await server.loseReply(rectify, { always: true });
  await send();
  client = restart();
  expect(await isUnheard()).toBe(true);
  await server.clearFaults();
  await server.fail(rectify, { status: 400, body: { message: '标段已停用' } });
  await (await forms()).startTask((await forms()).taskItems[0] ?? { id: '' });
  while ((await forms()).isRunning) await new Promise(setImmediate);
  expect(await isUnheard()).toBe(false);
});

test('before a form is discarded, the user is told that the server may have it, if the client ended while sending', async () => {
  const { unansweredNote } = require('./unansweredNote') as typeof import('./unansweredNote');
  const isUnheard = async () => unansweredNote((await forms()).taskItems) !== '';
  // `configurable` allows the property to be defined a second time when the network returns. The
  // event is sent too, since code that listens for it would not notice the changed value.
  const setOnline = (isOnline: boolean) => {
    Object.defineProperty(navigator, 'onLine', { value: isOnline, configurable: true });
    dispatchEvent(new Event(isOnline ? 'online' : 'offline'));
  };
  await answer();
  setOnline(false);
  await send();
  setOnline(true);
  client = restart();
  expect(await isUnheard()).toBe(false);
  // The first try was made without a network, so nothing can have arrived. Now the server has the
  // request but holds its reply for 300 ms, and the restart falls into this gap, where the outcome
  // is unknown.
  await server.delay(rectify, 300);
  const sending = send();
  while (!(await server.requests()).some(({ path }) => path === rectify)) await new Promise(setImmediate);
  client = restart();
  expect(await isUnheard()).toBe(true);
  await sending;
});

// Here the page sends the form through `sendOrQueue` while the same form, with the same
// `submitKey`, lies in the queue. The mark that a try is open must be stored before the reply, and
// removed when the server refuses or when no request left the device.
test('the same holds for a waiting form that its page was sending, but not if nothing was sent or the server refused', async () => {
  const { unansweredNote } = require('./unansweredNote') as typeof import('./unansweredNote');
  const { RequestError } = require('#/transport/request') as typeof import('#/transport/request');
  const { postData } = require('#/transport/rest') as typeof import('#/transport/rest');
  const isUnheardAfterRestart = async () => {
    client = restart();
    return unansweredNote((await forms()).taskItems) !== '';
  };
  const body = { inspectionId: id, flawId: id, description: '已修补' };
  const form = { url: rectify, method: 'POST', formId: id, dataType: 'quality', submitKey: 'reopened', body };
  // The rejection is swallowed, because these tries are meant to fail and just the note is of
  // interest.
  const sendFromPage = (send: () => Promise<unknown>) => client.sendOrQueue(form, send).catch(() => undefined);
  client.setOfflineModal(false);
  await client.saveCacheForm(form);
  await sendFromPage(async () => {
    throw new RequestError('暂无网络，请稍后重试');
  });
  expect(await isUnheardAfterRestart()).toBe(false);
  await server.fail(rectify, { status: 400, body: { message: '期限已过' }, delay: 300 });
  const sending = sendFromPage(() => postData(rectify, body));
  while (!(await server.requests()).some(({ path }) => path === rectify)) await new Promise(setImmediate);
  expect(await isUnheardAfterRestart()).toBe(true);
  await sending;
  expect(await isUnheardAfterRestart()).toBe(false);
});

// The reply to 改前 arrives when the queue already holds 改后 under the same key. It must not mark the
// newer version as sent, so that one stays 待同步. The note is needed nevertheless, because
// discarding the correction does not take back what the server received.
test('before a correction is discarded, the user is told that the server may have the version that was being sent', async () => {
  const { unansweredNote } = require('./unansweredNote') as typeof import('./unansweredNote');
  const form = { url: rectify, method: 'POST', formId: id, dataType: 'quality', submitKey: 'corrected' };
  const save = (description: string) =>
    client.saveCacheForm({ ...form, body: { inspectionId: id, flawId: id, description } });
  await save('改前');
  await server.delay(rectify, 100);
  const sending = send();
  while (!(await server.requests()).some(({ path }) => path === rectify)) await new Promise(setImmediate);
  await save('改后');
  await sending;
  const { taskItems } = await forms();
  expect(taskItems).toMatchObject([{ body: { description: '改后' }, taskItemState: { name: '待同步' } }]);
  expect(unansweredNote(taskItems)).not.toBe('');
});

// A 404 means failure as long as no earlier try can have deleted the record, however often it is
// repeated. A reply with `success: false` does not change this. After a lost reply the outcome is
// open: the form waits, and this knowledge must survive the restart for the last try to count as
// 已同步.
test('a deletion that finds nothing has failed, unless an earlier try may have succeeded', async () => {
  storage.saveLoginToken(await server.login('zhanggong'), '9001');
  const bill = `/quality/2001/qualityInspection/${id}`;
  await client.saveCacheForm({ url: bill, method: 'DELETE', formId: id, dataType: 'quality' });
  const states = async () => (await forms()).taskItems.map(({ taskItemState }) => taskItemState.name);
  const retry = async (state = client.TaskItemStates.failed) => {
    const queue = await forms();
    await new Promise((done) => {
      queue.startAllTask(state, (_ok, message) => message && done(message));
    });
    return states();
  };
  await server.fail('/quality/:projectId/qualityInspection/:id', { method: 'DELETE', status: 404, always: true });
  await send();
  expect(await states()).toEqual(['失败']);
  expect(await retry()).toEqual(['失败']);
  await server.clearFaults();
  await server.fail('/quality/:projectId/qualityInspection/:id', {
    method: 'DELETE',
    status: 200,
    body: { success: false },
  });
  expect(await retry()).toEqual(['失败']);
  await server.loseReply('/quality/:projectId/qualityInspection/:id', { method: 'DELETE' });
  expect(await retry()).toEqual(['待同步']);
  client = restart();
  expect(await retry(client.TaskItemStates.formPending)).toEqual(['已同步']);
});

// Status 200 is not enough for a new record: none of these replies gives a usable id. The form
// stays in the queue as 失败, with the message of the reply if it has one, as in 标段已停用, or else with
// 提交失败.
test.each([{}, [], 'ok', { code: '500', id: null }, { success: false, message: '标段已停用' }])(
  'a new record with the reply %j is not stored, and goes on waiting',
  async (body) => {
    const url = '/quality/2001/qualityPractice/commit';
    await client.saveCacheForm({ url, method: 'POST', dataType: 'quality', body: { description: '新' }, proof: 'id' });
    await server.fail(url, { status: 200, body });
    await send();
    client = restart();
    expect((await forms()).taskItems).toMatchObject([
      { taskItemState: { name: '失败' }, errorMsg: Object(body).message ?? '提交失败' },
    ]);
  },
);

// One form goes through the possible outcomes of `sendOrQueue` in turn. Since `submitKey` stays
// `form-7`, each save replaces the entry, and `waiting` shows one line instead of several.
test('without a network a form is queued if the user wants that, and keeps its key when opened again', async () => {
  client.setOfflineModal(false);
  client.allowOffline(true);
  const { RequestError } = require('#/transport/request') as typeof import('#/transport/request');
  const { ActionModal } = require('#/widgets/dialogs/ActionModal') as typeof import('#/widgets/dialogs/ActionModal');
  const question = jest.spyOn(ActionModal, 'alertConfirmNormal');
  const form = (description: string) => {
    const body = { inspectionId: id, flawId: id, description };
    return { url: rectify, method: 'POST', formId: id, dataType: 'quality', submitKey: 'form-7', body };
  };
  const noNetwork = async () => {
    throw new RequestError('暂无网络，请稍后重试');
  };
  const refused = async () => {
    throw new RequestError('期限已过', { body: '{"message":"期限已过"}' });
  };
  const waiting = async () =>
    (await forms()).taskItems.map(({ body, errorMsg, taskItemState }) => [
      (body as { description: string }).description,
      taskItemState.name,
      errorMsg,
    ]);

  // The third argument of the question is the button that cancels, the fourth the one that keeps
  // the form. Cancelling passes the network error on to the page and stores nothing.
  question.mockImplementationOnce((_title, _text, cancel) => cancel?.onPress?.());
  await expect(client.sendOrQueue(form('已修'), noNetwork)).rejects.toThrow('暂无网络');
  expect(await waiting()).toEqual([]);
  question.mockImplementationOnce((_title, _text, _cancel, keep) => keep?.onPress?.());
  // While the page is registered under the key, its name, parameters and values are stored with
  // the form. They must still be there after the page is gone and the client restarted, so that
  // the form can be opened again.
  const forget = client.formPages.add('form-7', () => ({ name: 'Page', params: { id }, values: { text: '已修补' } }));
  expect(await client.sendOrQueue(form('已修补'), noNetwork)).toMatchObject({ isQueued: true });
  forget();
  client = restart();
  expect((await forms()).taskItems).toMatchObject([
    { id: 'form-7', sendsItself: true, page: { name: 'Page', params: { id }, values: { text: '已修补' } } },
  ]);

  // The client is online, yet the form still blocks the record, because it is sent automatically
  // and so is on its way. A refusal with a reply from the server ends that: the entry becomes 失败
  // and is no longer sent by itself.
  expect(refusal()).toContain('已经存在为同步单据');
  await expect(client.sendOrQueue(form('已修补两处'), refused)).rejects.toThrow('期限已过');
  expect(await waiting()).toEqual([['已修补两处', '失败', '期限已过']]);
  expect((await forms()).taskItems.some(client.isSentAutomatically)).toBe(false);
  await client.sendOrQueue(form('已修补三处'), async () => ({ data: { id: 1 } }));
  expect(await waiting()).toEqual([['已修补三处', '已同步', undefined]]);
  // With `isAgreed` the form is queued without asking, so the count of questions stays at two. The
  // other record and key make it a form of its own.
  const agreed = { ...form('已修'), formId: 20_002, submitKey: 'form-8', isAgreed: true };
  expect(await client.sendOrQueue(agreed, noNetwork)).toMatchObject({ isQueued: true });
  expect(question).toHaveBeenCalledTimes(2);
});

// The spy does nothing, so the questions stay open until the test presses a button. The second
// question takes the place of the first, and its answer has to settle both removals, or the first
// page would wait forever.
test('a question about a change that loses the network also answers the one that it replaces, but no later one', async () => {
  client.setOfflineModal(false);
  client.allowOffline(true);
  const { RequestError } = require('#/transport/request') as typeof import('#/transport/request');
  const { ActionModal } = require('#/widgets/dialogs/ActionModal') as typeof import('#/widgets/dialogs/ActionModal');
  const question = jest.spyOn(ActionModal, 'alertConfirmNormal').mockImplementation();
  const remove = async (formId: number) => {
    const form = { url: `/quality/2001/qualityInspection/${formId}`, method: 'DELETE', formId };
    const removal = client.sendOrQueue(form, () => Promise.reject(new RequestError('暂无网络，请稍后重试')));
    await new Promise(setImmediate);
    // The promise is returned inside an array. An async function that returned it directly would
    // wait for it, and it does not settle before a button is pressed.
    return [removal];
  };
  const [first] = await remove(1);
  const [second] = await remove(2);
  const confirm = question.mock.lastCall?.[3];
  const [third] = await remove(3);
  // The button of the second question is pressed when the third one is already open. It must leave
  // the third removal alone, which is then cancelled by its own button.
  confirm?.onPress?.();
  expect(await Promise.all([first, second])).toMatchObject([{ isQueued: true }, { isQueued: true }]);
  question.mock.lastCall?.[2]?.onPress?.();
  await expect(third).rejects.toThrow('暂无网络');
  question.mockRestore();
});

// The notice travels with the queued form. The problem keeps state 1 while the form waits and gets
// state 2 after the sending, so nobody is told about a bill that the server does not have.
test('an outside firm is informed about a queued bill when the server has stored it', async () => {
  const problems = async () =>
    (await (await server.as('zhanggong'))('/safety/problemAccount/101/list')).json<{ id: number; state: number }[]>();
  const notice = { problem: { id: 800, now: 'closed' as const } };
  const body = { inspectionId: id, flawId: id, description: '已修补' };
  await client.saveCacheForm({ url: rectify, method: 'POST', formId: id, body, notice });
  expect((await problems())[0]).toMatchObject({ state: 1 });
  await send();
  expect((await problems())[0]).toMatchObject({ state: 2 });
});

// The filter looks at the notice of the waiting forms, here for visit 8001. After the sending, the
// visit holds the new id as the text `9101`, and the form no longer counts as waiting.
test('a waiting hazard counts for its visit, which gets the id of the hazard once it is sent', async () => {
  const { hasWaitingFollowUp } = require('./hasWaitingFollowUp') as typeof import('./hasWaitingFollowUp');
  const ask = await server.as('zhanggong');
  const fits = ({ visit }: { visit?: { inspectionId: unknown } }) => visit?.inspectionId === 8001;
  const url = '/safety/2001/safetyInspection/commit';
  const notice = { visit: { projectId: 2001, inspectionId: 8001 } };
  await client.saveCacheForm({ url, method: 'POST', dataType: 'safety', body: {}, proof: 'id', notice });
  expect(await hasWaitingFollowUp(fits)).toBe(true);
  await server.fail(url, { status: 200, body: { id: 9101 } });
  await send();
  const visit = await ask('/safety/2001/fixedPointInspectionTasks/8001');
  expect(visit.json()).toMatchObject({ questionId: '9101' });
  expect(await hasWaitingFollowUp(fits)).toBe(false);
});

test('photos of a form that was begun offline are shown and stored when its page sends it online', async () => {
  const { requestSlots } = require('#/transport/request') as typeof import('#/transport/request');
  const { postData } = require('#/transport/rest') as typeof import('#/transport/rest');
  const { getBimFileUrl, keptFileAddress, uploadAll } =
    require('#/transport/uploads') as typeof import('#/transport/uploads');
  // The transport layer is given the offline functions through these slots, which lets it find a
  // photo that is just on the device. The fixed `blob:photo` makes the address comparable.
  Object.assign(requestSlots, client.offlineAnswers, { storeFiles: client.storeFilesOf });
  URL.createObjectURL = () => 'blob:photo';
  const { data: photo } = await client.saveCacheFilePfo({ name: 'a.jpg', length: 3, file: new Blob(['abc']) });
  client.setOfflineModal(false);

  expect([await getBimFileUrl(photo.id), await keptFileAddress(photo.id)]).toEqual(['blob:photo', 'blob:photo']);
  // `uploadAll` replaces the local id of the photo by one of the server. The content is then
  // fetched to prove that the right file was stored, and the local id must not appear in any
  // request.
  const files = await uploadAll([{ ...photo, objectId: photo.id }]);
  await postData(rectify, { inspectionId: id, flawId: id, description: '已修补', files });
  const ask = await server.as('zhanggong');
  const detail = await ask(`/quality/2001/qualityInventory/${id}/detail`);
  const [step] = detail.json<{ progressInfos: { files: { objectId: string }[] }[] }>().progressInfos;
  const { objectId } = step?.files[0] ?? {};
  const reply = await ask(`/kelvo/attachment/attachment/url?objectId=${objectId}&thumbnail=false`);
  expect(await (await fetch(reply.json<{ data: string }>().data)).text()).toBe('abc');
  expect(JSON.stringify(await server.requests())).not.toContain(photo.id);
});

test('a correction that was interrupted can still be submitted with its photos if the queue sent the older version from another project', async () => {
  const { requestSlots } = require('#/transport/request') as typeof import('#/transport/request');
  const { FORM, formKey, saveData } =
    require('#/platform/storage/interruptedForm') as typeof import('#/platform/storage/interruptedForm');
  Object.assign(requestSlots, { storeFiles: client.storeFilesOf });
  const { data: photo } = await client.saveCacheFilePfo({ name: 'a.jpg', length: 3, file: new Blob(['abc']) });
  const files = [{ objectId: photo.id }];
  const body = { inspectionId: id, flawId: id, description: '已修补', files };
  const form = { url: rectify, method: 'POST', formId: id, dataType: 'quality', submitKey: 'corrected' };
  await client.saveCacheForm({ ...form, body });
  // The key is made at each call from the current project, so the interrupted form is stored under
  // project 2001.
  formKey.current = () => storage.makeProjectLevelKey(FORM);
  await saveData({ pageData: { name: 'a' }, navigationData: {}, formData: { files }, submitKey: 'corrected' });
  client.setOfflineModal(false);
  const queue = await forms();
  // The queue was opened before the project changes, and the forms are sent while 2002 is
  // selected. The uploaded photo must still be noted for the interrupted form of 2001, whose body
  // goes on naming the local id.
  storage.saveProject(2002, '');
  await new Promise((done) => {
    queue.startAllTask(client.TaskItemStates.formPending, (_ok, message) => message && done(message));
  });
  storage.saveProject(2001, '');

  const { send: request } = require('#/transport/ask') as typeof import('#/transport/ask');
  // The same `submitKey` makes this a correction of the version that the queue sent, so one entry
  // with the new text is expected, and its photo must have an id of the server.
  await request('POST', rectify, { ...body, description: '已修补两处' }, 'corrected');
  const ask = await server.as('zhanggong');
  const detail = await ask(`/quality/2001/qualityInventory/${id}/detail`);
  expect(detail.json()).toMatchObject({
    progressInfos: [{ description: '已修补两处', files: [{ objectId: expect.not.stringMatching('local') }] }],
  });
});

test('to-dos follow the server, but one with a waiting form stays, even if the cache is cleared', async () => {
  await answer();
  const queue = await client.TaskManager.taskDataTaskQueue();
  const [other] = queue.taskItems.filter(({ formId }) => String(formId) !== String(id));
  if (!other) throw new Error('one to-do is not enough');
  // The old update time makes this to-do count as changed, so the user is told about one. The
  // to-do with the waiting form is not marked.
  await queue.saveTask(Object.assign(other, { updateTime: 1 }));
  await askForTodos();
  expect(told).toHaveBeenCalledWith('有1条待办数据变更，需要您重新下载', 3);
  expect(queue.taskItems.filter(({ isDataUpdate }) => isDataUpdate)).toMatchObject([{ id: other.id }]);

  const list = '/statistic/offline/app/queryCurrentOffLines/:projectId';
  // An object instead of a list is an error and not an empty list. If it were taken as empty, the
  // to-dos would be removed from the device.
  await server.fail(list, { status: 200, body: {} });
  await expect(askForTodos()).rejects.toThrow('服务器没有返回数据');
  expect(queue.taskItems.length).toBeGreaterThan(1);
  // Before leaving for a place without a network, the user checks once more that all to-dos are there.
  const connectivity = require('#/transport/network/connectivity') as typeof import('#/transport/network/connectivity');
  const cutOff = jest.spyOn(connectivity, 'isConnected').mockReturnValue(false);
  expect((await askForTodos()).taskItems.length).toBeGreaterThan(1);
  cutOff.mockRestore();
  // The device may not know yet that the connection is dead, or the server behind a gateway.
  client.setOfflineModal(false);
  for (const fail of [server.loseReply, server.fail]) {
    await fail(list, { status: 502, body: '<html>' });
    expect((await client.loadTodosForPage()).taskItems.length).toBeGreaterThan(1);
  }
  client.setOfflineModal(true);

  // An empty list is a valid answer, so the other to-dos go. The one with a waiting form must
  // stay, also when the downloads are cleared, and so must the data of a module.
  await server.fail(list, { status: 200, body: [] });
  await askForTodos();
  await client.LocalData().saveData('of a module', 1);
  await client.clearDownloads();
  expect(await client.LocalData().loadData('of a module', 0)).toBe(1);
  client = restart();
  expect((await client.TaskManager.taskDataTaskQueue()).taskItems).toMatchObject([{ id: `quality-${id}` }]);
  await send();
  expect((await forms()).loadTaskItems(client.TaskItemStates.synchronized)).toHaveLength(1);
});

// The cut-off file makes reading fail, and `answer` must fail too instead of adding a form to a
// queue that seems empty. The same client reads the repaired file afterwards, so a failed load is
// not remembered, and the single item shows that `answer` stored nothing.
test('a queue that cannot be read is an error and does not count as empty', async () => {
  await answer();
  const { readDir, writeFile } = require('#/platform/storage/files') as typeof import('#/platform/storage/files');
  const [file] = await readDir(`${client.userFolder()}/taskQuene/formDataTask`);
  await writeFile(file?.path ?? '', '{"pl');
  client = restart();
  await expect(forms()).rejects.toThrow('JSON');
  await expect(answer()).rejects.toThrow('JSON');
  await writeFile(file?.path ?? '', '{"place":1,"item":{"id":"x"}}');
  expect((await forms()).taskItems).toEqual([{ id: 'x' }]);
});

// `first` is already being sent when `sendNow` asks for `last`, which then goes ahead of `second`
// and `third`. The promise resolves as soon as `last` is sent, while those two still wait.
test('waiting for one form does not mean waiting for all others that are being sent', async () => {
  const { sendNow } = require('./sendForms') as typeof import('./sendForms');
  const keys = ['first', 'second', 'third', 'last'];
  for (const submitKey of keys) {
    await client.saveCacheForm({ url: '/admin/users/currentuser', method: 'GET', submitKey });
  }
  const queue = await forms();
  await queue.startAllTask(client.TaskItemStates.all);
  expect(await sendNow('last')).toBe(true);
  expect(queue.taskItems.filter(client.isSent).map(({ id }) => id)).toEqual(['first', 'last']);
});
