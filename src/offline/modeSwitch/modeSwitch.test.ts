/*
 * Runs the switch to offline mode, the downloads before it and the sending of waiting forms
 * against a local test server. One client and one server are set up once and shared, so the login,
 * the current project, the queues and the mocked toasts carry over from test to test. The first
 * test needs a device without basic data, and later ones clear the forms they queued and undo
 * their session changes. Work in the background is mostly awaited by polling with setImmediate
 * until a queue is idle or a mock was called.
 */
import type { HttpAnswer } from '#/platform/http';
import { clientAndServer } from '#/transport/testing/localServer';

/**
 * Requires the modules inside the function, so this file loads none of them before clientAndServer
 * calls it; the type imports vanish at compile time. Spreading copies the exports: replacing a
 * function on the result would not reach the modules that use it, which is why the tests spy on
 * shared objects such as storage, Toast and ActionModal.
 */
const load = () => ({
  ...(require('../storedReplies') as typeof import('../storedReplies')),
  ...(require('#/core/session') as typeof import('#/core/session')),
  ...(require('#/platform/events') as typeof import('#/platform/events')),
  ...(require('#/transport/request') as typeof import('#/transport/request')),
  ...(require('#/services/tenant') as typeof import('#/services/tenant')),
  ...(require('#/transport/uploads') as typeof import('#/transport/uploads')),
  ...(require('#/widgets/overlay/Toast') as typeof import('#/widgets/overlay/Toast')),
  ...(require('#/widgets/dialogs/ActionModal') as typeof import('#/widgets/dialogs/ActionModal')),
  ...(require('../waitingForms') as typeof import('../waitingForms')),
  ...(require('../projectState') as typeof import('../projectState')),
  ...(require('#/transport/network/connection') as typeof import('#/transport/network/connection')),
  ...(require('../projectQueues') as typeof import('../projectQueues')),
  ...(require('./index') as typeof import('./index')),
});

const { server, client } = clientAndServer(load);
/**
 * Required at the call for the same reason as in load: an import at the top would load the module
 * before the client is set up.
 */
const sendForms: typeof import('../waitingForms/sendForms').sendForms = (state) =>
  (require('../waitingForms/sendForms') as typeof import('../waitingForms/sendForms')).sendForms(state);
let rights: import('./rights').Rights;
/**
 * Collects both info and failure toasts, so one check covers them. It also ends the wait in
 * change.
 */
const told = jest.fn();
const gotoHomePage = jest.fn();

beforeAll(async () => {
  const { storage, requestSlots, offlineAnswers, Toast, reloadAuthorities, loadAuthorities } = client;
  // The request layer has slots for the offline answers, and they are filled by hand here because
  // the tests do not run the start of the client.
  Object.assign(requestSlots, offlineAnswers);
  Object.assign(storage, { gotoHomePage });
  // A fixed address lets the first test recognize a photo that came from the device.
  URL.createObjectURL = () => 'blob:photo';
  jest.spyOn(Toast, 'info').mockImplementation(told);
  jest.spyOn(Toast, 'fail').mockImplementation(told);
  // Stands in for the layer above the offline store. Tests that need a late or failing reply
  // spread this object and replace hasOfflineModule only.
  rights = {
    loadAuthorities,
    hasOfflineModule: async () => true,
    getModuleInfoByCode: (code) => storage.loadAuthority('availableModules')?.items[0]?.[code ?? ''],
  };
  // User, tenant and project are stored first, and the authorities are loaded last, for that
  // session.
  storage.saveLoginToken(await server.login('ligong'), '9041');
  storage.saveLastTenant('101');
  storage.saveTenant('41');
  storage.savePortalType(storage.project);
  storage.saveProject(2001, '');
  await reloadAuthorities(2001);
});

/**
 * Switches in either direction and waits for the end. The inner call resolves to false if the
 * switch did not start, and then there is nothing to wait for. Otherwise the home page or a toast
 * marks the end. The toasts are not cleared here, so a caller must clear old ones, or the wait
 * ends at once.
 */
const change = async () => {
  gotoHomePage.mockClear();
  const started = await client.OfflineModeSwitch.changeOfflineModalInner(rights);
  while (started && !gotoHomePage.mock.calls.length && !told.mock.calls.length) await new Promise(setImmediate);
  return started;
};

/**
 * Resolves at the end of the run. The callback is also called for single tasks, but without a
 * message; only the call with a message ends the promise. Only tasks in the pending state are
 * started.
 */
const startAll = (queue: Pick<typeof import('../projectQueues').TaskQueue.prototype, 'startAllTask'>) =>
  new Promise((done) => {
    queue.startAllTask(client.TaskItemStates.taskPending, (_ok, message) => message && done(message));
  });

test('a project goes offline with all data it needs, works without the server, and goes online again', async () => {
  expect(await change()).toBe(false);
  expect(told).toHaveBeenCalledWith('基础数据未下载，请下载后重试');
  // Without this, the message just checked would end the wait in the next change too early.
  told.mockClear();

  const basic = await client.loadBasicDataQuene();
  const supporters = '/pmbasic/projects/:projectId/supporters';
  // An empty reply is valid for the supporters, which this project lacks, but not for the buildings.
  await server.fail(supporters, { status: 200, body: null, always: true });
  // The supporters reply is null during this run, and still no task may carry an error.
  await startAll(basic);
  expect(basic.taskItems.filter(({ errorMsg }) => errorMsg)).toEqual([]);
  await server.fail('/pmbasic/projects/:projectId/buildings', { status: 200, body: null, always: true });
  const buildings = basic.taskItems.find(({ taskName }) => taskName === '单体');
  // Downloads the buildings a second time, now with an empty reply. The task gets an error, but
  // the copy from the first run must survive: further down the project still goes offline and
  // building 1号楼 is still found.
  await new Promise((done) => basic.startTask({ id: buildings?.id ?? '' }, (_ok, message) => message && done(message)));
  expect(buildings).toMatchObject({ errorMsg: '服务器没有返回数据' });
  const todos = await client.loadTaskDataQuene(false);
  await startAll(todos);

  // Counted before the switch, so the comparison below covers the switch itself as well as the
  // reading of the to-do, photo, buildings and floors.
  const before = (await server.requests()).length;
  expect(await change()).toBe(true);
  expect(gotoHomePage).toHaveBeenCalled();
  expect(client.worksOffline()).toBe(true);

  const todo = todos.findTask('quality-20001');
  // The path holds real ids, whereas the server faults above use a pattern with :projectId. The
  // reply has to come from the data downloaded for the to-do.
  const detail = await client.requestJSON<{ inspectionInfo: { files: { objectId: string }[] } }>(
    '/quality/2001/qualityInventory/20001/detail',
    { method: 'GET' },
  );
  const objectId = detail?.data.inspectionInfo.files[0]?.objectId ?? '';
  expect(await client.getBimFileUrl(objectId)).toBe('blob:photo');
  expect(todo?.state?.name).toBe('待处理');
  const { data } = (await client.requestJSON('/pmbasic/projects/2001/buildings', { method: 'GET' })) ?? {};
  expect(data).toContainEqual(expect.objectContaining({ name: '1号楼' }));
  const floors = await client.requestJSON('/pmbasic/projects/2001/buildings/11/floors', { method: 'GET' });
  expect(floors?.data).toContainEqual(expect.objectContaining({ name: '3层' }));
  // The same count as before proves that no reply above came from the server.
  expect(await server.requests()).toHaveLength(before);

  expect(await change()).toBe(true);
  expect(client.worksOffline()).toBe(false);
  // Also shows that both successful switches ended with the home page, not with a toast.
  expect(told).not.toHaveBeenCalled();
});

// Covers how downloadTodos counts failures: it looks up each id in the queue as it is after the
// run, not in the objects it was given.
test('a to-do that the server changes or closes before its download is not reported as failed', async () => {
  const { missingTodos, downloadTodos } = require('./missingTodos') as typeof import('./missingTodos');
  const queue = await client.loadTaskDataQuene(false);
  // Makes the to-dos count as missing again, although an earlier test may have downloaded them.
  for (const todo of queue.taskItems) todo.taskItemState = client.TaskItemStates.taskPending;
  const asked = (await missingTodos()).slice(0, 1);
  // Adds copies with the same ids, as if the server had changed the to-dos. The objects in asked
  // are then no longer those to judge by.
  await queue.addTask(...asked.map((todo) => ({ ...todo, isDataUpdate: true })));
  expect(await downloadTodos(asked)).toBe(true);
  // No entry has the id any more, so the count of missing to-dos is 0 and the result is true,
  // although nothing was downloaded.
  await queue.deleteTask(...asked);
  expect(await downloadTodos(asked)).toBe(true);
});

test('the download of a to-do goes on by itself after a lost connection, but not after a refusal', async () => {
  // Removes the to-dos with their earlier results, so that the list loaded next starts afresh.
  await (await client.TaskManager.taskDataTaskQueue()).clearTask();
  const queue = await client.loadTaskDataQuene(false);
  const [cutOff, refused, busy] = queue.taskItems.filter(({ dataType }) => dataType === 'quality');
  const { finished, failed } = client.TaskItemStates;
  if (!cutOff || !refused || !busy) throw new Error('too few to-dos');
  const detail = (id?: unknown) => `/quality/:projectId/qualityInventory/${id}/detail`;
  await server.loseReply(detail(cutOff.formId));
  await server.fail(detail(refused.formId), { status: 400, body: { message: '单据已锁定' } });
  // The HTTP status is 200, but the body carries an error code. This counts as a refusal, like the
  // 400 above, and not as a lost connection.
  await server.fail(detail(busy.formId), { status: 200, body: { code: '500', message: '服务器忙' } });
  const todos = [cutOff, refused, busy];
  const ended = async () => {
    while (queue.isRunning || queue.nextTask()) await new Promise(setImmediate);
    return todos.map(({ taskItemState }) => taskItemState);
  };
  for (const todo of todos) await queue.startTask(todo);
  // At first all three look alike. The difference between a lost connection and a refusal shows
  // only when the queue continues.
  expect(await ended()).toEqual([failed, failed, failed]);
  client.initData(true);
  // initData is not awaited. Without this loop, ended could find the queue still idle and return
  // the old states.
  while (!queue.isRunning) await new Promise(setImmediate);
  expect(await ended()).toEqual([finished, failed, failed]);
  // Refused to-dos do not continue by themselves, but can be started directly. The outcome is not
  // checked; the run only has to end before the next test.
  for (const todo of [refused, busy]) await queue.startTask(todo);
  await ended();
});

test('if the login ends while a form is sent, the form stays queued and is not reported as sent', async () => {
  const { storage, saveCacheForm, TaskManager, TaskItemStates } = client;
  // Imitates the end of a login by removing the token and the user, without opening a page.
  const toLogin = jest.spyOn(storage, 'gotoLogin').mockImplementation(() => storage.saveLoginToken('', '0'));
  const news: string[] = [];
  const stop = client.on('AppEventUpdate', (text) => news.push(text));
  const queue = await TaskManager.formDataTaskQueue();
  const body = { inspectionId: 20_004, flawId: 20_004, description: '已修补' };
  const url = '/quality/2001/qualityRectification/commit';
  // The first round sends a form without files, the second one with a photo, so the login also
  // ends when there is a file to upload.
  for (const files of [[], [await client.saveCacheFilePfo({ name: 'a.jpg', length: 3, file: new Blob(['abc']) })]]) {
    const photos = files.map(({ data }) => ({ objectId: data.id }));
    await saveCacheForm({ url, method: 'POST', formId: 20_004, dataType: 'quality', body: { ...body, files: photos } });
    await server.expire('ligong');
    await sendForms(TaskItemStates.formPending);
    while (queue.isRunning || queue.nextTask()) await new Promise(setImmediate);
    // One more turn lets a report that follows the last task arrive, so that an empty news list
    // means something.
    await new Promise(setImmediate);
    expect(toLogin).toHaveBeenCalled();
    expect([queue.taskItems.map((one) => one.taskItemState.name), news]).toEqual([['待同步'], []]);
    toLogin.mockClear();
    // The same user logs in again, because the next round has to save and send its form under a
    // valid login.
    storage.saveLoginToken(await server.login('ligong'), '9041');
    await queue.clearTask();
  }
  toLogin.mockRestore();
  stop();
});

test('a form answered by the login page of a network is sent again automatically, without an error', async () => {
  const { keepSendingForms } = require('../waitingForms/sendForms') as typeof import('../waitingForms/sendForms');
  const news: string[] = [];
  const stop = client.on('AppEventUpdate', (text) => news.push(text));
  const looks: (() => void)[] = [];
  const wait = setTimeout;
  // Catches the timers of 30 seconds, so the test can run the next attempt itself instead of
  // waiting. Other timers go to the real function, which was kept before the spy replaced it.
  const timers = jest
    .spyOn(globalThis, 'setTimeout')
    .mockImplementation(((run: () => void, time = 0) =>
      time === 30_000 ? looks.push(run) : wait(run, time)) as typeof setTimeout);
  const url = '/quality/2001/qualityRectification/commit';
  const body = { inspectionId: 20_007, flawId: 20_007, description: '已修补' };
  await client.saveCacheForm({ url, method: 'POST', formId: 20_007, body });
  const queue = await client.TaskManager.formDataTaskQueue();
  const ended = async () => {
    while (queue.isRunning || queue.nextTask()) await new Promise(setImmediate);
    await new Promise(setImmediate);
  };
  // A page with status 200 is what a network's login page returns. It must not count as an answer
  // of the server, so the form has to stay queued.
  await server.fail(url, { status: 200, body: '<html>', always: true });
  await keepSendingForms();
  await sendForms(client.TaskItemStates.formPending);
  await ended();
  // Only the user's own attempt is reported.
  expect(news.splice(0)).toEqual(['已存入待同步单据，有网络后自动提交']);
  expect(queue.taskItems.map(({ taskItemState }) => taskItemState.name)).toEqual(['待同步']);
  // A background attempt under the same fault. News was emptied above, so the check below sees
  // this attempt alone, and it must stay silent because nobody asked for it.
  await keepSendingForms();
  await ended();
  expect(news).toEqual([]);
  await server.clearFaults();
  // Runs the latest caught timer, now that the server answers again. Success is reported even for
  // a background attempt.
  looks.at(-1)?.();
  while (!news.length) await new Promise(setImmediate);
  expect(news).toEqual(['离线单据同步完成']);
  timers.mockRestore();
  stop();
  await queue.clearTask();
});

test('a waiting form that the user has opened for correction is not sent automatically', async () => {
  const { keepSendingForms } = require('../waitingForms/sendForms') as typeof import('../waitingForms/sendForms');
  const locks = require('#/platform/window/windowLock') as typeof import('#/platform/window/windowLock');
  // Pretends that a window holds the lock of this form. The name ends with the submitKey of the
  // form saved below.
  const held = jest.spyOn(locks, 'lockedNames').mockResolvedValue(['form form-9']);
  const url = '/quality/2001/qualityRectification/commit';
  const body = { inspectionId: 20_004, flawId: 20_004, description: '已修补' };
  await client.saveCacheForm({ url, method: 'POST', formId: 20_004, body, submitKey: 'form-9' });
  const queue = await client.TaskManager.formDataTaskQueue();
  // Gives undefined if the form has left the queue, which the last check accepts as well: only a
  // form that still waits fails it.
  const stateAfterRun = async () => {
    await keepSendingForms();
    while (queue.isRunning || queue.nextTask()) await new Promise(setImmediate);
    return queue.findTask('form-9')?.taskItemState.name;
  };
  expect(await stateAfterRun()).toBe('待同步');
  held.mockResolvedValue([]);
  // It was sent. The server's answer does not matter here.
  expect(await stateAfterRun()).not.toBe('待同步');
  held.mockRestore();
  await queue.clearTask();
});

// Both forms must end up in the same state. One is sent by itself from the start, the other only
// after its user has tried to send it.
test.each([
  ['was queued when the network was lost', false],
  ['was written in offline mode', true],
])('a form that %s in one project is sent while its user is in another', async (_name, isOfflineModal) => {
  const { keepSendingForms } = require('../waitingForms/sendForms') as typeof import('../waitingForms/sendForms');
  const { sendOrQueue } = require('../waitingForms/sendOrQueue') as typeof import('../waitingForms/sendOrQueue');
  const { storage, TaskManager, ActionModal } = client;
  // Presses the confirming button at once, so that sendOrQueue stores the form if it asks.
  const ask = jest
    .spyOn(ActionModal, 'alertConfirmNormal')
    .mockImplementation((_title, _text, _no, yes) => (yes as { onPress(): void }).onPress());
  const { NoAnswer } = require('#/platform/http') as typeof import('#/platform/http');
  const news: string[] = [];
  const stop = client.on('AppEventUpdate', (text) => news.push(text));
  const home = storage.loadProject();
  // The project needs a name here, because the message at the end names the project where the form
  // waits.
  storage.saveProject(Number(home), '滨江花园');
  const url = '/quality/2001/qualityPractice/commit';
  const body = { description: '跨项目', segmentId: 1, buildingId: 11, constructionCompanyId: 300, files: [] };
  client.allowOffline(true);
  const form = { url, method: 'POST', body, submitKey: `elsewhere-${isOfflineModal}` };
  client.setOfflineModal(isOfflineModal);
  // The given request fails as without a network, so the form reaches the queue and not the
  // server.
  await sendOrQueue(form, () => Promise.reject(new NoAnswer('network')));
  client.setOfflineModal(false);
  const queue = await TaskManager.formDataTaskQueue();
  const ended = async () => {
    while (queue.isRunning || queue.nextTask()) await new Promise(setImmediate);
  };
  // What was written in offline mode waits for its user. After his failed attempt it goes out by
  // itself, like the form of the other case.
  if (isOfflineModal) {
    // The user sends it, but the connection fails once more.
    await server.fail(url, { status: 502, body: '<html>' });
    await sendForms(client.TaskItemStates.formPending);
    await ended();
  }
  expect(queue.taskItems.map(({ taskItemState }) => taskItemState.name)).toEqual(['待同步']);
  // Requests and news so far belong to the preparation. From here on, only the background run from
  // the other project counts.
  const before = (await server.requests()).length;
  news.length = 0;
  storage.saveProject(2002, '二期');
  const { countUnsentForms } =
    require('../waitingForms/countUnsentForms') as typeof import('../waitingForms/countUnsentForms');
  expect(await countUnsentForms()).toBe(1);
  await keepSendingForms();
  await ended();
  const sent = (await server.requests()).slice(before).filter(({ path }) => path === url);
  expect(sent).toHaveLength(1);
  // The server refuses the form, and the message names the project where it waits.
  expect(news).toEqual(['您在滨江花园有1条离线单据同步失败，请进入该项目的【离线数据】模块处理']);
  // Before a logout, the forms of all tenants are counted.
  storage.saveLastTenant('102');
  // The form belongs to tenant 101 and is still counted while 102 is the last tenant.
  expect(await countUnsentForms()).toBe(1);
  storage.saveLastTenant('101');
  stop();
  storage.saveProject(Number(home), '');
  ask.mockRestore();
  await queue.clearTask();
  expect(await countUnsentForms()).toBe(0);
  // There are no forms left to send.
  await keepSendingForms();
});

test('the next user of the device is not asked about a form of the user before that the server has not answered', async () => {
  const { sendOrQueue } = require('../waitingForms/sendOrQueue') as typeof import('../waitingForms/sendOrQueue');
  const { storage, ActionModal } = client;
  const goBack = storage.rememberUser();
  // Presses the refusing button, so that an unexpected question fails the check below instead of
  // leaving the promise open.
  const ask = jest
    .spyOn(ActionModal, 'alertConfirmNormal')
    .mockImplementation((_title, _text, no) => (no as { onPress(): void }).onPress());
  // The user changes while the request is under way, and only then does it fail. The error must
  // still reach the caller, but without a question to the new user.
  const sending = sendOrQueue({ url: '/quality', method: 'POST', body: {}, submitKey: 'late' }, async () => {
    storage.saveLoginToken('another', '9042');
    client.allowOffline(true);
    throw new client.RequestError('silence');
  });
  await expect(sending).rejects.toThrow('silence');
  // Done before goBack, while the second user is still the current one.
  client.allowOffline(false);
  goBack();
  expect(ask).not.toHaveBeenCalled();
  ask.mockRestore();
});

test('a late reply allows the next user of the device nothing', async () => {
  const { storage, OfflineModeSwitch } = client;
  const goBack = storage.rememberUser();
  let answer = (_isAllowed: boolean): void => undefined;
  const hasOfflineModule = () => new Promise<boolean>((done) => (answer = done));
  const late = OfflineModeSwitch.init({ ...rights, hasOfflineModule });
  // init first awaits askAgain.begin, so hasOfflineModule is called a little later. Before that,
  // answer is still the empty function.
  await new Promise(setImmediate);
  storage.saveLoginToken('another', '9042');
  answer(true);
  await late;
  // Read before goBack, since the question is what the second user may do.
  const isAllowed = client.mayWorkOffline();
  goBack();
  expect(isAllowed).toBe(false);
});

test.each([
  ['does not answer', undefined],
  ['has broken down', { response: { status: 502 } as HttpAnswer }],
])('a project entered while the server %s allows offline work once the server answers', async (_, answer) => {
  const { LocalDataCacheProject, OfflineModeSwitch } = client;
  // Clears what earlier tests allowed; otherwise the loop below would end before the second
  // attempt.
  LocalDataCacheProject.setProjectData('worksOffline', false);
  const error = new client.RequestError('silence', answer);
  const hasOfflineModule = jest.fn().mockRejectedValueOnce(error).mockResolvedValue(true);
  // The caller gets the error, while the rights are kept for another attempt.
  await expect(OfflineModeSwitch.init({ ...rights, hasOfflineModule })).rejects.toThrow('silence');
  // Brings on the next attempt without a timer. The call count of 2 is the failed request plus
  // this one.
  client.emit('mainRefresh');
  while (!LocalDataCacheProject.getProjectData('worksOffline', false)) await new Promise(setImmediate);
  expect(hasOfflineModule).toHaveBeenCalledTimes(2);
});

test('a user who returns to a project before its rights have arrived is reminded of the waiting forms once', async () => {
  const { ActionModal, OfflineModeSwitch, saveCacheForm, TaskManager } = client;
  const ask = jest.spyOn(ActionModal, 'alertConfirm').mockImplementation();
  const form = { url: '/quality/2001/qualityRectification/commit', method: 'POST', formId: 10_001 };
  // A form written in offline mode is not sent automatically, so the user has to be asked about
  // it.
  client.setOfflineModal(true);
  await saveCacheForm({ ...form, dataType: 'quality', content: '整改', body: { inspectionId: form.formId } });
  client.setOfflineModal(false);
  let answer = (_isAllowed: boolean): void => undefined;
  const early = OfflineModeSwitch.init({ ...rights, hasOfflineModule: () => new Promise((done) => (answer = done)) });
  await new Promise(setImmediate);
  // The second entry finishes first. When the first one gets its reply, its call number is no
  // longer the latest, so its timer must not remind.
  await OfflineModeSwitch.init(rights);
  answer(true);
  await early;
  // Longer than the delay of 1000 ms before a reminder, so both timers have run when the questions
  // are counted.
  await new Promise((done) => setTimeout(done, 1500));
  expect(ask).toHaveBeenCalledTimes(1);
  await (await TaskManager.formDataTaskQueue()).clearTask();
  ask.mockRestore();
});

test('on entering a project the user is reminded of refused forms, or else of waiting ones', async () => {
  const { ActionModal, OfflineModeSwitch, saveCacheForm } = client;
  const ask = jest.spyOn(ActionModal, 'alertConfirm').mockImplementation();
  const tip = jest.spyOn(ActionModal, 'alertTip').mockImplementation();
  const news: string[] = [];
  const stop = client.on('AppEventUpdate', (text) => news.push(text));
  // Returns the arguments of the first dialog after entering. The mock is cleared first, because
  // the loop would otherwise stop at a dialog from before.
  const enter = async (dialog: jest.SpyInstance) => {
    dialog.mockClear();
    await OfflineModeSwitch.init(rights);
    while (!dialog.mock.calls.length) await new Promise(setImmediate);
    return dialog.mock.calls[0];
  };
  const rectify = '/quality/2001/qualityRectification/commit';
  const answer = async (formId: number) => {
    const body = { inspectionId: formId, flawId: formId, description: '已修补' };
    client.setOfflineModal(true);
    await saveCacheForm({ url: rectify, method: 'POST', formId, dataType: 'quality', content: '整改', body });
    client.setOfflineModal(false);
  };

  await answer(20_001);
  // The fourth argument is the confirming button; pressing it sends the form.
  const [, question, , yes] = await enter(ask);
  expect(question).toBe('您有1条离线单据未同步, 是否立即同步');
  yes.onPress();
  while (!news.length) await new Promise(setImmediate);
  expect(news).toEqual(['离线单据同步完成']);

  await answer(20_004);
  await server.fail(rectify, { status: 400, body: { message: '整改期限已过' } });
  await enter(ask).then(([, , , send]) => send.onPress());
  // The refusal must be recorded before the project is entered again, or the form would still
  // count as waiting.
  const queue = await client.TaskManager.formDataTaskQueue();
  while (queue.isRunning || queue.nextTask()) await new Promise(setImmediate);
  // Now one form is refused and one waits. The refused one takes precedence, so only the tip
  // appears; the single question counted below is the one from the entry before.
  await answer(20_007);
  expect((await enter(tip))[1]).toBe('您有1条离线单据同步失败，请进入【离线数据】模块处理');
  expect(ask).toHaveBeenCalledTimes(1);
  stop();

  // From here on the forms cannot be read, and the user has to be told so instead of seeing
  // nothing. The mock is not restored here, so tests that need the form queue belong above this
  // one.
  jest.spyOn(client.TaskManager, 'formDataTaskQueue').mockRejectedValue(new Error('unreadable'));
  expect((await enter(tip))[1]).toContain('无法读取');
});
