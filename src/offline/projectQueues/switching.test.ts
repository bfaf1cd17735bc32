/*
 * Switches the user, tenant or project while forms are sent or data is downloaded, and checks that
 * nothing is lost, sent twice or sent with another login. The tests share one server and one
 * client, which some of them replace by a restart, so those that send forms clear the queue first
 * and look only at what the server's log has gained. Typically a test queues work after `atHome`,
 * delays a reply, waits in a `setImmediate` loop until the request has arrived, switches with
 * `stand`, and goes back home to look at the queue again.
 */
import { startServerForClient } from '#/transport/testing/localServer';
import { restarter } from '../testing/restart';

let server: Awaited<ReturnType<typeof startServerForClient>>;
let restart: ReturnType<typeof restarter>;
let client: ReturnType<typeof restart>;
let storage: typeof import('#/core/session').storage;
/**
 * Both users log in once at the beginning. Later switches only exchange the stored token, so they
 * need no request and can happen at any moment of a run.
 */
const tokens: Record<string, string> = {};

beforeAll(async () => {
  server = await startServerForClient();
  restart = restarter();
  client = restart();
  ({ storage } = require('#/core/session') as typeof import('#/core/session'));
  for (const name of ['zhangjian', 'wangwu']) tokens[name] = await server.login(name);
});
afterAll(() => server.close());

/**
 * Works synchronously, so that a test can switch between two steps of code that is still running.
 */
const stand = (user: string, account: string, tenant: string, project: number) => {
  storage.saveLoginToken(tokens[user] ?? '', account);
  storage.saveLastTenant(tenant);
  storage.saveProject(project, '');
};
const atHome = () => stand('zhangjian', '9031', '101', 2001);

const practice = '/quality/2001/qualityPractice/commit';
/**
 * The form refers to the photo by its local id, so the photo has to be uploaded before the form
 * can be sent. Without a `submitKey`, two calls queue two separate forms.
 */
const queueForm = async (description: string, withPhoto: boolean) => {
  const files = [];
  if (withPhoto) {
    const { data } = await client.saveCacheFilePfo({ name: 'a.jpg', length: 3, file: new Blob(['abc']) });
    files.push({ objectId: data.id });
  }
  const body = { description, segmentId: 1, buildingId: 11, constructionCompanyId: 300, files };
  await client.saveCacheForm({ url: practice, method: 'POST', body });
};

/**
 * Shows the queue of whoever is logged in at the time of the call, not of the user who queued the
 * forms.
 */
const states = async () =>
  (await client.TaskManager.formDataTaskQueue()).taskItems.map((one) => one.taskItemState.name);

/**
 * Tenant and token are included, because a form that arrives with the wrong login would otherwise
 * look correct.
 */
const sent = async () =>
  (await server.requests())
    .filter(({ path }) => path === practice)
    .map(({ body, headers }) => [JSON.parse(body).description, headers['x-pelto-tenant'], headers.authorization]);

// Each row has the new place, the switch, the states found after returning home, and the forms
// that have arrived by then. Only a change of the project lets the run go on, because user and
// tenant stay the same. In the other cases both forms have to wait and none may be sent.
test.each([
  ['another project', () => stand('zhangjian', '9031', '101', 2002), ['已同步', '已同步'], ['第一张', '第二张']],
  ['another tenant that shares the project', () => stand('zhangjian', '9031', '102', 2001), ['待同步', '待同步'], []],
  ['another user in another tenant', () => stand('wangwu', '9061', '102', 2101), ['待同步', '待同步'], []],
  ['the login page', () => storage.saveLoginToken('', '0'), ['待同步', '待同步'], []],
])(
  'switching to %s while a form is being sent neither loses forms nor mixes them up',
  async (_name, leave, left, already) => {
    await server.clearFaults();
    atHome();
    // The test keeps this queue during the switch and starts it again at the end, although the
    // current place has another queue meanwhile.
    const queue = await client.TaskManager.formDataTaskQueue();
    await queue.clearTask();
    // The photo makes the run stop at the delayed upload, before the first form itself is sent.
    // The second form shows whether the run goes on after the switch.
    await queueForm('第一张', true);
    await queueForm('第二张', false);
    const before = (await sent()).length;
    const uploads = async () => (await server.requests()).filter(({ path }) => path === '/pfo/v1/upload').length;
    const uploadsBefore = await uploads();

    await server.delay('/pfo/v1/upload', 100);
    const ended = new Promise((done) => {
      queue.startAllTask(client.TaskItemStates.formPending, (_ok, message) => message && done(message));
    });
    // Now the server has the upload, but the client still waits for the reply. An earlier switch
    // would only test a run that has not begun.
    while ((await uploads()) === uploadsBefore) await new Promise(setImmediate);
    leave();
    await ended;
    // The new place has a queue of its own, so the forms from home must not appear there.
    expect(await states()).toEqual([]);
    atHome();
    expect(await states()).toEqual(left);
    // Even after the change to project 2002, forms carry the tenant and the token of the place
    // where they were written.
    const own = (words: string) => [words, '101', `Bearer ${tokens.zhangjian}`];
    expect((await sent()).slice(before)).toEqual(already.map(own));

    // In the first row nothing is left to send, but the run still has to end with a message, or
    // this promise would never resolve.
    await new Promise((done) => {
      queue.startAllTask(client.TaskItemStates.formPending, (_ok, message) => message && done(message));
    });
    expect(await states()).toEqual(['已同步', '已同步']);
    // Counts from before the first run, so a form that was sent in both runs would appear twice.
    expect((await sent()).slice(before)).toEqual(['第一张', '第二张'].map(own));
  },
);

test('a corrected form that is being stored when another user logs in is not sent by that user', async () => {
  await server.clearFaults();
  atHome();
  await (await client.TaskManager.formDataTaskQueue()).clearTask();
  const form = { url: practice, method: 'POST', submitKey: 'corrected' };
  await client.saveCacheForm({ ...form, body: { description: '修改前' } });
  const send = jest.fn();
  // Not awaited, so that the next line changes the login while the correction is still being
  // stored.
  const sending = client.sendOrQueue({ ...form, body: { description: '修改后' } }, send);
  stand('wangwu', '9061', '102', 2101);
  await expect(sending).rejects.toThrow();
  expect(send).not.toHaveBeenCalled();
  atHome();
  const { taskItems } = await client.TaskManager.formDataTaskQueue();
  // The correction replaces the old content under the same key and stays with its author, although
  // sending has failed.
  expect(taskItems).toMatchObject([{ body: { description: '修改后' }, taskItemState: { name: '待同步' } }]);
});

test('a waiting form whose page is uploading its photo when the user logs out goes on waiting', async () => {
  await server.clearFaults();
  atHome();
  await (await client.TaskManager.formDataTaskQueue()).clearTask();
  const { requestSlots } = require('#/transport/request') as typeof import('#/transport/request');
  const { postData } = require('#/transport/rest') as typeof import('#/transport/rest');
  requestSlots.storeFiles = client.storeFilesOf;
  const { data } = await client.saveCacheFilePfo({ name: 'a.jpg', length: 3, file: new Blob(['abc']) });
  const body = { description: '重开', files: [{ objectId: data.id }] };
  const form = { url: practice, method: 'POST', submitKey: 'reopened', body };
  await client.saveCacheForm(form);
  const before = (await server.requests()).length;
  // Skips the uploads of earlier tests, which would end the loop below at once.
  const isUploading = async () => (await server.requests()).slice(before).some(({ path }) => path === '/pfo/v1/upload');
  await server.delay('/pfo/v1/upload', 100);
  // The error is caught right here and becomes the result, because the promise may reject while
  // nothing awaits it yet.
  const sending = client.sendOrQueue(form, () => postData(practice, body)).catch((error: unknown) => error);
  while (!(await isUploading())) await new Promise(setImmediate);
  storage.saveLoginToken('', '0');
  expect(await sending).toBeInstanceOf(Error);
  atHome();
  // Logging out is no refusal by the server, so the form must be neither marked as failed nor
  // removed.
  expect(await states()).toEqual(['待同步']);
});

test('a form about a new record that is being stored when the user goes to another tenant is not sent there', async () => {
  await server.clearFaults();
  atHome();
  const queue = await client.TaskManager.formDataTaskQueue();
  await queue.clearTask();
  const url = '/quality/2001/qualityRectification/commit';
  const body = { description: '新单据', segmentId: 1, buildingId: 11, constructionCompanyId: 300 };
  await client.saveCacheForm({ url: practice, method: 'POST', submitKey: 'new', dataType: 'quality', body });
  const start = () =>
    new Promise((done) => {
      queue.startAllTask(client.TaskItemStates.formPending, (_ok, message) => message && done(message));
    });
  await start();
  // The form is about a record made on this device: `_new` refers to the form with the key `new`.
  // Before sending, `prepareToSend` replaces this local id by the server's.
  const answer = { url, method: 'POST', formId: '_new', dataType: 'quality', body: { description: '已修补' } };
  await client.saveCacheForm(answer);
  const files = require('#/platform/storage/files') as typeof import('#/platform/storage/files');
  const { writeFile } = files;
  // The next write is carried out as usual and then changes the tenant, which puts the switch
  // between storing and sending. `writeFile` was taken before the spy was installed, so the file
  // is really written.
  const leaving = jest.spyOn(files, 'writeFile').mockImplementationOnce(async (...file) => {
    await writeFile(...file);
    stand('zhangjian', '9031', '102', 2001);
  });
  await start();
  leaving.mockRestore();
  // Looks for the path alone, so a request with either tenant would be found.
  expect((await server.requests()).filter(({ path }) => path === url)).toEqual([]);
  atHome();
  expect(await states()).toEqual(['已同步', '待同步']);
});

test('a form that is corrected while it is being sent is sent again with its last content', async () => {
  await server.clearFaults();
  atHome();
  const queue = await client.TaskManager.formDataTaskQueue();
  await queue.clearTask();
  const before = (await sent()).length;
  const form = { url: practice, method: 'POST', submitKey: 'corrected twice' };
  const values = { segmentId: 1, buildingId: 11, constructionCompanyId: 300 };
  const send = jest.fn();
  await client.saveCacheForm({ ...form, body: { ...values, description: '改前' } });
  await server.delay(practice, 100);
  // Waits only for the start. The run itself goes on while the server delays its reply, and the
  // corrections below fall into this time.
  await queue.startAllTask(client.TaskItemStates.formPending);
  for (const description of ['改后', '再改'])
    expect(await client.sendOrQueue({ ...form, body: { ...values, description } }, send)).toMatchObject({
      isQueued: true,
    });
  // A queue that is not running at the moment may still have the corrected form to send, so
  // `nextTask` is asked, too.
  while (queue.isRunning || queue.nextTask()) await new Promise(setImmediate);
  expect(send).not.toHaveBeenCalled();
  // The content in between is never sent: when the first sending ends, the form already has the
  // last one.
  expect((await sent()).slice(before).map(([description]) => description)).toEqual(['改前', '再改']);
});

test('a form that is corrected just as its older version has reached the server keeps the correction', async () => {
  await server.clearFaults();
  atHome();
  const queue = await client.TaskManager.formDataTaskQueue();
  await queue.clearTask();
  const form = { url: practice, method: 'POST', submitKey: 'corrected at the end' };
  await client.saveCacheForm({ ...form, body: { description: '改前' } });
  const before = (await sent()).length;
  await server.delay(practice, 100);
  await queue.startAllTask(client.TaskItemStates.formPending);
  // The server logs a request before its delayed reply, so the old version has arrived here, but
  // the client does not know it yet.
  while ((await sent()).length === before) await new Promise(setImmediate);
  const files = require('#/platform/storage/files') as typeof import('#/platform/storage/files');
  const { writeFile } = files;
  // Holds back the end of the save until the old version is no longer waiting or running. The
  // reply to the old version is thus handled in the middle of saving the correction, and must not
  // mark the correction as sent.
  const slowly = jest.spyOn(files, 'writeFile').mockImplementationOnce(async (...file) => {
    await writeFile(...file);
    while (queue.taskItems.some(client.isWaitingOrRunning)) await new Promise(setImmediate);
  });
  await client.saveCacheForm({ ...form, body: { description: '改后' } });
  slowly.mockRestore();
  while (queue.isRunning) await new Promise(setImmediate);
  // After a restart the queue comes from the stored files, so the check covers what is on the
  // device and not only what was in memory.
  client = restart();
  const { taskItems } = await client.TaskManager.formDataTaskQueue();
  expect(taskItems).toMatchObject([{ body: { description: '改后' }, taskItemState: { name: '待同步' } }]);
});

test('a user who logs in while a form is being sent gets no message about it and sends no notice for it', async () => {
  await server.clearFaults();
  atHome();
  const queue = await client.TaskManager.formDataTaskQueue();
  await queue.clearTask();
  const { on } = require('#/platform/events') as typeof import('#/platform/events');
  const news: string[] = [];
  const stop = on('AppEventUpdate', (text) => news.push(text));
  const body = { description: '第三张', segmentId: 1, buildingId: 11, constructionCompanyId: 300, files: [] };
  const notice = { problem: { id: 800, now: 'closed' as const } };
  await client.saveCacheForm({ url: practice, method: 'POST', body, notice });
  const before = (await sent()).length;
  await server.delay(practice, 300);
  const ended = new Promise((done) => {
    queue.startAllTask(client.TaskItemStates.formPending, (_ok, message) => message && done(message));
  });
  while ((await sent()).length === before) await new Promise(setImmediate);
  stand('wangwu', '9061', '102', 2101);
  // The caller of the queue still gets the end of the run. Only the message to the user in front
  // of the device has to be left out.
  await ended;
  stop();
  expect(news).toEqual([]);
  // Takes requests to any path, not just commits, so that a notice sent with the new login would
  // be found as well.
  const own = (await server.requests()).filter(({ headers }) => headers.authorization === `Bearer ${tokens.wangwu}`);
  expect(own.map(({ path }) => path)).toEqual([]);

  atHome();
  await new Promise((done) => {
    queue.startAllTask(client.TaskItemStates.formPending, (_ok, message) => message && done(message));
  });
  expect(await states()).toEqual(['已同步']);
  // The notice has waited on the device for its author. Another user's list then shows whether the
  // change of problem 800 has reached the server.
  const { sendNotices } = require('#/services/bills/notices') as typeof import('#/services/bills/notices');
  await sendNotices();
  const ask = await server.as('zhanggong');
  expect((await ask('/safety/problemAccount/101/list')).json<object[]>()[0]).toMatchObject({ id: 800, state: 2 });
  const bills = await ask(`/quality/2001/qualityInventory/all?keywords=${encodeURIComponent('第三张')}`);
  // The form was started twice, but the server may have only one record of it.
  expect(bills.json<{ content: object[] }>().content).toHaveLength(1);
});

describe('forms that wait in two projects', () => {
  /** Sends all waiting forms from a third project, right after a start. Returns the words of those that arrive. */
  const sendAll = async (before?: () => Promise<unknown>) => {
    await server.clearFaults();
    for (const project of [2001, 2002]) {
      stand('zhangjian', '9031', '101', project);
      await (await client.TaskManager.formDataTaskQueue()).clearTask();
      // The project number serves as the description, so the words that arrive tell which queue
      // they come from.
      await queueForm(String(project), false);
    }
    // Runs before the restart, so that the new client finds the changed files when it starts.
    await before?.();
    const known = (await sent()).length;
    stand('zhangjian', '9031', '101', 2003);
    client = restart();
    const { keepSendingForms } = require('../waitingForms/sendForms') as typeof import('../waitingForms/sendForms');
    // Returns everything that has arrived since `sendAll`, not only the forms of the latest call.
    const arrived = async () => {
      await keepSendingForms();
      // `keepSendingForms` may resolve while the queues are still at work, so both are awaited one
      // after the other.
      for (const { formDataTask: queue } of [2001, 2002].map((id) => client.projectQueues(client.userFolder(id)))) {
        while (queue.isRunning || queue.nextTask()) await new Promise(setImmediate);
      }
      return (await sent()).slice(known).map(([words]) => words);
    };
    // The function is returned uncalled, so that a test can still install a mock before anything
    // is sent.
    return { arrived };
  };

  test('are not sent by the next user, who logs in between the two', async () => {
    const { arrived } = await sendAll();
    const locks = require('#/platform/window/windowLock') as typeof import('#/platform/window/windowLock');
    // The login changes in the middle of `keepSendingForms`, when it asks for the locks. The empty
    // list means that no other window holds one.
    jest.spyOn(locks, 'lockedNames').mockImplementationOnce(async () => {
      stand('wangwu', '9061', '102', 2101);
      return [];
    });
    // The first call is interrupted by the new login, the second one starts with it. Neither may
    // send a form.
    expect([await arrived(), await arrived()]).toEqual([[], []]);
    atHome();
    expect(await arrived()).toEqual(['2001', '2002']);
  });

  test('are sent from one of them, even if those of the other cannot be read', async () => {
    const { readDir, writeFile } = require('#/platform/storage/files') as typeof import('#/platform/storage/files');
    const damage = async (text: string) => {
      const [file] = await readDir(`${client.userFolder(2001)}/taskQuene/formDataTask`);
      await writeFile(file?.path ?? '', text);
    };
    const { arrived } = await sendAll(() => damage('{"pl'));
    expect(await arrived()).toEqual(['2002']);
    // Makes the file readable again. Its item counts as finished, so nothing in it waits to be
    // sent.
    await damage('{"place":1,"item":{"id":"x","taskItemState":{"code":"finished"}}}');
  });
});

test('an update of the to-dos that still waits for its turn is not made for the next user', async () => {
  const list = '/statistic/offline/app/queryCurrentOffLines/:projectId';
  await server.clearFaults();
  atHome();
  const { taskItems } = await client.TaskManager.taskDataTaskQueue();
  await server.delay(list, 100);
  const updates = [client.loadTaskDataQuene(false), client.loadTaskDataQuene(false)];
  // Compares the beginning of the path, because the log has real project ids where `list` has a
  // placeholder.
  const own = async () =>
    (await server.requests()).filter(({ path }) => path.startsWith('/statistic/offline')).map(({ headers }) => headers);
  while (!(await own()).length) await new Promise(setImmediate);
  // Tenant and project stay the same, so only the change of the user can stop the second update.
  stand('wangwu', '9061', '101', 2001);
  // The updates may fail because of the new login, which is no failure of this test.
  await Promise.allSettled(updates);
  // Exactly one request: the first update had sent its own before the switch, and the second must
  // not send any.
  expect((await own()).map(({ authorization }) => authorization)).toEqual([`Bearer ${tokens.zhangjian}`]);
  expect(taskItems).toEqual([]);
});

test('basic data whose download was interrupted is downloaded on the next visit', async () => {
  await server.clearFaults();
  atHome();
  client.allowOffline(true);
  const queue = await client.TaskManager.basicDataTaskQueue();
  const missing = () => queue.loadTaskItems(client.TaskItemStates.taskPending).length;
  const download = async () => {
    client.initData(false);
    // `initData` is not awaited, so the loop waits for the start of the queue. It would not end if
    // a visit had nothing to download.
    while (!queue.isRunning) await new Promise(setImmediate);
  };
  await download();
  stand('zhangjian', '9031', '101', 2002);
  while (queue.isRunning) await new Promise(setImmediate);
  // Items that were not reached before the switch stay pending instead of failing, so the next
  // visit can find them.
  expect(missing()).toBeGreaterThan(10);
  atHome();
  // Each reply to this request is lost, so repeating it within the same visit does not help.
  await server.loseReply('/pmbasic/projects/:projectId/segments', { always: true });
  await download();
  while (queue.isRunning) await new Promise(setImmediate);
  expect(missing()).toBe(0);
  const lost = () => queue.loadTaskItems(client.TaskItemStates.failed).map(({ taskName }) => taskName);
  // One item that fails must not keep the others from being downloaded. The visit after this one
  // tries it again.
  expect(lost()).toEqual(['标段']);
  await server.clearFaults();
  await download();
  while (queue.isRunning) await new Promise(setImmediate);
  expect(lost()).toEqual([]);
});

test('basic data that the device has lost is downloaded again, but not data that the user has cleared', async () => {
  atHome();
  client.allowOffline(true);
  const visit = async () => {
    client.initData(false);
    const queue = await client.TaskManager.basicDataTaskQueue();
    // A visit may have nothing to download, as after `clearDownloads`, and then waiting for the
    // start would never end. Twenty turns give a download time to begin, and after that the loop
    // waits for its end.
    for (let moment = 0; moment < 20 || queue.isRunning; moment++) await new Promise(setImmediate);
    return queue.loadTaskItems(client.TaskItemStates.finished).length;
  };
  const before = await visit();
  expect(before).toBeGreaterThan(10);
  // As on a phone restored from a backup, which has the queue, but no replies.
  await client.OfflineBasicData().clearCache();
  client = restart();
  // The stored queue still calls these items finished, but without their replies they must not
  // count as such.
  expect((await client.TaskManager.basicDataTaskQueue()).loadTaskItems(client.TaskItemStates.finished)).toEqual([]);
  expect(await visit()).toBe(before);
  expect(await client.OfflineBasicData().has('/admin/users/currentuser')).toBe(true);
  await client.clearDownloads();
  expect(await visit()).toBe(0);
  // The user may also clear them while they are still being downloaded.
  const queue = await client.loadBasicDataQuene();
  // Clearing has to work against a running queue, too: a reply that arrives late must not bring
  // the data back, nor may the next visit.
  await queue.startAllTask(client.TaskItemStates.taskPending);
  while (!queue.isRunning) await new Promise(setImmediate);
  await client.clearDownloads();
  while (queue.isRunning) await new Promise(setImmediate);
  expect(await visit()).toBe(0);
});

test('the data of a module that is added to a project later is requested on the next visit', async () => {
  atHome();
  const records = async (...codes: string[]) => {
    // The codes A and B become one object with the keys A and B, each with a module of that name.
    const modules = Object.fromEntries(codes.map((code) => [code, { id: code, code, name: code }]));
    storage.setActionRightsAll(2001, { availableMenus: [{}], availableModules: [modules], onlineOnlyMenus: [{}] });
    const item = (await client.loadBasicDataQuene()).findTaskByDataKey('/app/modules/queryByCodes');
    if (!item) throw new Error('no module records');
    return item;
  };
  const queue = await client.TaskManager.basicDataTaskQueue();
  await queue.endTask(await records('A'));
  // With the same modules the request is unchanged, so the finished item is kept. Adding B changes
  // the body from ['A'] to ['A', 'B'], and the item has to be downloaded again.
  expect(await records('A')).toMatchObject({ body: ['A'], taskItemState: client.TaskItemStates.finished });
  expect(await records('A', 'B')).toMatchObject({ body: ['A', 'B'], taskItemState: client.TaskItemStates.pending });
});

test('the folder of a project has the same name as before each tenant had its own folders', () => {
  atHome();
  const { BASE_URL } = require('#/core/env') as typeof import('#/core/env');
  const { md5 } = require('#/platform/crypto') as typeof import('#/platform/crypto');
  // The hashed text contains account and project, but no tenant. Another name would leave the
  // forms and replies that a device has stored in this folder out of reach.
  expect(client.userFolder()).toBe(`${client.rootPath}/${md5(`${BASE_URL}_9031_2001`)}`);
});
