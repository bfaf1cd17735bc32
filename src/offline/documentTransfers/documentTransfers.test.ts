/*
 * Exercises the transfer queue from end to end against a local server, both of which begin each
 * test without earlier data. Calling start() gives a restarted client: its queue object is new,
 * but what earlier clients have stored on disk is still there. The tests add transfers, let
 * settled() drive the queue, and compare the rows of taskItems with what the server's folder
 * holds. A slowed or changed module has to be put into loaded before the start() that is meant to
 * use it.
 */
import { waitFor } from '@testing-library/react-native';
import { emptyBrowserStorage } from '#/platform/testing/browserStorage';
import { isKilled, killAtEachStep } from '#/platform/testing/killableDisk';
import { startServerForClient } from '#/transport/testing/localServer';
import { lastingModules } from '../testing/lastingModules';

let server: Awaited<ReturnType<typeof startServerForClient>>;
/**
 * Read by start() at the moment of the call, so it has to be renewed before a client starts on a
 * server that was reset.
 */
let token: string;

const { loaded, restart } = lastingModules([
  '#/core/constants',
  '#/core/env',
  '#/core/i18n',
  '#/platform/events',
  '#/platform/storage/files',
  '#/platform/network',
  '#/services/documents/api',
  '#/services/documents/storedFiles',
  '#/transport/network/OfflineStateUtil',
  '#/transport/RequestError',
  '#/transport/request',
  '#/transport/uploads',
  '#/widgets/dialogs/ActionModal',
]);

/**
 * The modules are required after restart(), not imported at the top, so that each call works with
 * the modules of the restarted client. Only their types are imported.
 */
const start = () => {
  restart(token);
  const { fileTask, findEarlier, isFinished } = require('./index') as typeof import('./index');
  const files = require('#/platform/storage/files') as typeof import('#/platform/storage/files');
  const transfers = fileTask();
  // Starts the queue and polls it until nothing runs or waits. It doesn't throw at the deadline,
  // so the expectations after it have to reveal a stuck transfer. Rows that wait keep it polling,
  // which is why tests that expect waiting rows pass a deadline shorter than the usual three
  // seconds.
  const settled = async (until = Date.now() + 3000) => {
    transfers.runTask();
    // A killed client makes no more progress, so without isKilled() each killed round would last
    // until the deadline.
    while (Date.now() < until && !isKilled() && (transfers.isRunning() || transfers.runningTaskInfo().length)) {
      await new Promise((resolve) => setTimeout(resolve, 2));
    }
  };
  return { transfers, settled, files, findEarlier, isFinished };
};

const place = { containerId: '701', projectId: 2001, baseUrl: '/doc', folderName: '会议纪要' };
/**
 * The length is given apart from the content and has to agree with it: "hello" has 5 bytes, the
 * number that the tests expect in the folder.
 */
const text = (name: string) => ({ name, length: 5, file: new Blob(['hello'], { type: 'text/plain' }) });
/**
 * A tuple, so that a test can spread it into the two arguments of addUploadTask.
 */
const upload = (name: string) => [text(name), { ...place, parentId: '7012' }] as const;
const plan = { fileId: '7023', name: '现场说明.txt', size: 100, versionIndex: 1 };

/**
 * Asks the server directly, not through the client under test, so a wrong row in the client can't
 * hide what was really stored. Several tests depend on the order by time.
 */
const inFolder = async () => {
  const ask = await server.as('zhanggong');
  const answer = await ask('/doc/2001/docs/versions/701/files/children?fileId=7012&orderByType=time');
  return answer.json<{ name: string; length: number; versionIndex: number }[]>();
};

beforeAll(async () => {
  // jsdom has no createObjectURL, so the tests supply one.
  URL.createObjectURL = () => 'blob:kept';
  server = await startServerForClient();
  token = await server.login('zhanggong');
});
afterAll(() => server.close());
beforeEach(async () => {
  await emptyBrowserStorage();
  await server.reset();
  token = await server.login('zhanggong');
});

test('a client killed at any step transfers the rest after its restart, each file once and completely', async () => {
  // Holds only names whose add call has resolved. If the client is killed while b.txt is being
  // added, this is ['a.txt'], and b.txt may or may not have reached the disk. The check after the
  // restart therefore accepts more finished files than this, but not fewer.
  let queued: string[] = [];
  await killAtEachStep(
    async () => {
      const { transfers, settled } = start();
      queued = [];
      for (const name of ['a.txt', 'b.txt']) {
        await transfers.addUploadTask(...upload(name));
        queued.push(name);
      }
      await transfers.addDownloadTask(plan, place);
      queued.push(plan.name);
      await settled();
    },
    async () => {
      const { transfers, settled, files, isFinished } = start();
      await transfers.load();
      await settled();
      const done = transfers.taskItems.filter(isFinished).map(({ name }) => name);
      expect(done).toEqual(expect.arrayContaining(queued));
      const sent = await inFolder();
      // The comparison is exact and ordered: each finished upload appears once, with all of its 5
      // bytes and still at version 1.
      expect(sent.map(({ name, length, versionIndex }) => [name, length, versionIndex])).toEqual(
        done.filter((name) => name !== plan.name).map((name) => [name, 5, 1]),
      );
      const copy = await transfers.isDownload(plan);
      // The pattern is tied to the beginning and the end of the text, so a copy that was cut off
      // doesn't match. The s flag lets the dot run across line breaks.
      if (done.includes(plan.name)) expect(await files.readFile(copy ?? '')).toMatch(/^滨江花园一期.*任单位。\n$/s);
      // All rounds belong to one test, so beforeEach doesn't clean up between them.
      await emptyBrowserStorage();
      await server.reset();
      token = await server.login('zhanggong');
    },
  );
  // There are about fifty restarts.
}, 120_000);

test('a stopped upload waits while the next one continues, and a failed download can be requested again', async () => {
  const { transfers, settled } = start();
  // Keeps a.txt uploading long enough to be stopped halfway.
  await server.delay('/pfo/v1/upload', 200);
  const first = await transfers.addUploadTask(...upload('a.txt'));
  await transfers.addUploadTask(...upload('b.txt'));
  // The same file is already queued for this folder, so no second row is made.
  expect(await transfers.addUploadTask(...upload('b.txt'))).toBeUndefined();
  transfers.runTask();
  while (!transfers.isRunning()) await new Promise((resolve) => setTimeout(resolve, 2));
  await transfers.changeState(first ?? { randomKey: '' });
  await settled();
  // The numbers in these rows come from TASK_ITEM_STATUS: 2 is waiting, 4 stopped, 5 finished and
  // 6 failed.
  const states = () => transfers.taskItems.map(({ name, taskState }) => [name, taskState]);
  expect(states()).toEqual([
    ['a.txt', 4],
    ['b.txt', 5],
  ]);
  // The version comes from the server's reply to a completed upload, so the stopped row has none.
  expect(transfers.taskItems.map(({ versionIndex }) => versionIndex)).toEqual([undefined, 1]);

  // The fault applies to one request, so the download fails now and succeeds when it is requested
  // again.
  await server.fail('/kelvo/doc/containers/701/files/signedURL', { status: 500 });
  await transfers.addDownloadTask(plan, place);
  await settled();
  expect(states()).toContainEqual([plan.name, 6]);
  // A failed row counts as new when it is requested again. A finished one doesn't, as the last
  // line of this test shows.
  expect((await transfers.addDownloadTask(plan, place)).isNew).toBe(true);
  await settled();
  expect(states()).toContainEqual([plan.name, 5]);
  expect((await transfers.addDownloadTask(plan, place)).isNew).toBe(false);
});

test('after the user has cleared the transfers, none of them is sent, however slow the disk is', async () => {
  const { files } = start();
  const unlink = async (path: string) => {
    await new Promise((resolve) => setTimeout(resolve, 250));
    await files.unlink(path);
  };
  // The slow version has to be in place before the next start(). The real module is put back right
  // after it, so that later clients don't get the slow one.
  loaded.set('#/platform/storage/files', { ...files, unlink });
  const { transfers } = start();
  loaded.set('#/platform/storage/files', files);
  await server.delay('/pfo/v1/upload', 150);
  for (const name of ['a.txt', 'b.txt', 'c.txt']) await transfers.addUploadTask(...upload(name));
  // The second one runs while the first is deleted.
  await transfers.changeState(transfers.taskItems[0] ?? { randomKey: '' });
  while (!transfers.isRunning()) await new Promise((resolve) => setTimeout(resolve, 2));
  await transfers.clearAll(false);
  // Longer than the 150 ms by which the server delays an upload, so a file that was still being
  // sent would be in the folder by now.
  await new Promise((resolve) => setTimeout(resolve, 300));
  expect([transfers.taskItems, await inFolder()]).toEqual([[], []]);
});

test('what the user adds, starts or removes while a slow disk is read stays so', async () => {
  const { files } = start();
  // Reads first and holds the result back, so the caller receives content that may be older than
  // what the user has done in the meantime.
  const readFile = async (path: string) => {
    const text = await files.readFile(path);
    await new Promise((resolve) => setTimeout(resolve, 200));
    return text;
  };
  loaded.set('#/platform/storage/files', { ...files, readFile });
  const { transfers, settled } = start();
  loaded.set('#/platform/storage/files', files);
  const stopped = await transfers.addUploadTask(...upload('a.txt'));
  await transfers.stopTask();
  await transfers.addUploadTask(...upload('b.txt'));
  const unwanted = await transfers.addUploadTask(...upload('c.txt'));
  transfers.runTask();
  // Half of the reading delay, so the next calls can fall into a read that is still under way.
  await new Promise((resolve) => setTimeout(resolve, 100));
  await transfers.addUploadTask(...upload('d.txt'));
  if (unwanted) await transfers.deleteTask(unwanted);
  if (stopped) await transfers.changeState(stopped);
  await settled();
  // The removed c.txt must not come back from the old content, and the stopped a.txt has to run
  // because the user started it again.
  expect(transfers.taskItems.map(({ name, taskState }) => [name, taskState])).toEqual([
    ['a.txt', 5],
    ['b.txt', 5],
    ['d.txt', 5],
  ]);
});

test('if the user stops all transfers, the current one ends at once, however slow the disk is', async () => {
  const { files } = start();
  const writeFile: typeof files.writeFile = async (...content) => {
    await new Promise((resolve) => setTimeout(resolve, 100));
    await files.writeFile(...content);
  };
  loaded.set('#/platform/storage/files', { ...files, writeFile });
  const { transfers } = start();
  loaded.set('#/platform/storage/files', files);
  await server.delay('/pfo/v1/upload', 150);
  for (const name of ['a.txt', 'b.txt', 'c.txt']) await transfers.addUploadTask(...upload(name));
  transfers.runTask();
  // The operation code is requested before the content is sent, so the stop falls into the middle
  // of an upload. The loop uses no timer, to notice that request as early as possible.
  while (!(await server.requests()).some(({ path }) => path.endsWith('/operateCode'))) await Promise.resolve();
  await transfers.stopTask();
  // Nothing is awaited between stopTask() and this check: the running row has to be stopped by the
  // time that call resolves.
  expect(transfers.taskItems.map(({ taskState }) => taskState)).toEqual([4, 4, 4]);
});

test('a downloaded document is used until its new revision has arrived', async () => {
  const { transfers, settled, findEarlier } = start();
  const newer = { ...plan, versionIndex: 2 };
  const rows = () => transfers.taskItems.map(({ versionIndex, taskState }) => [versionIndex, taskState]);
  await transfers.addDownloadTask(plan, place);
  await settled();
  await server.fail('/kelvo/doc/containers/701/files/signedURL', { status: 500 });
  expect((await transfers.addDownloadTask(newer, place)).isNew).toBe(true);
  await settled();
  // The failed revision 2 gets a row of its own and leaves the finished revision 1 untouched.
  expect(rows()).toEqual([
    [1, 5],
    [2, 6],
  ]);
  // findEarlier takes the highest revision below 2, which is revision 1, stored under a path of
  // its own.
  expect((await findEarlier(newer))?.path).toBe(await transfers.isDownload(plan));
  await transfers.addDownloadTask(newer, place);
  await settled();
  expect(rows()).toEqual([[2, 5]]);
});

test('a file that was selected offline replaces nothing that others have stored meanwhile', async () => {
  const { transfers, settled } = start();
  await transfers.addUploadTask(...upload('a.txt'));
  await settled();
  // Transfers always ask the server, whatever the mode of the current project.
  const connection = require('#/transport/network/connection') as typeof import('#/transport/network/connection');
  connection.setOfflineModal(true);
  // The length matters: withFreeNames treats a file of the same name as a different one only if
  // the lengths differ. Here 6 is not 5, so the name becomes a(1).txt.
  const longer = { name: 'a.txt', length: 6, file: new Blob(['hello!']) };
  await transfers.addUploadTask(longer, { ...place, parentId: '7012', keepsOthers: true });
  await settled();
  connection.setOfflineModal(false);
  expect((await inFolder()).map(({ name, length }) => [name, length])).toEqual([
    ['a.txt', 5],
    ['a(1).txt', 6],
  ]);
  // The row takes over the name under which the file was stored.
  expect(transfers.taskItems.map(({ name }) => name)).toEqual(['a.txt', 'a(1).txt']);
});

test('an upload that is repeated after a lost reply replaces nothing that others have stored since', async () => {
  const { transfers, settled } = start();
  // The server stores the file, but the client never hears of it and can't count the upload as
  // finished.
  await server.loseReply('/pfo/v1/upload');
  const longer = { name: 'a.txt', length: 6, file: new Blob(['hello!']) };
  const first = await transfers.addUploadTask(longer, { ...place, parentId: '7012', keepsOthers: true });
  await settled();
  // Sent without keepsOthers, so it replaces the a.txt of 6 bytes with one of 5.
  await transfers.addUploadTask(...upload('a.txt'));
  await settled();
  // The repeated upload finds an a.txt of 5 bytes and changes its own name to a(1).txt. The key of
  // the announcement is made from the name too, so the server doesn't take this for the earlier
  // try.
  if (first) await transfers.changeState(first);
  await settled();
  expect((await inFolder()).map(({ name, length }) => [name, length])).toEqual([
    ['a.txt', 5],
    ['a(1).txt', 6],
  ]);
});

test('a transfer keeps the reason for which the server has refused the file', async () => {
  const { transfers, settled } = start();
  await server.fail('/pfo/v1/upload', { status: 413, body: { message: '项目空间不足' } });
  await transfers.addUploadTask(...upload('a.txt'));
  await settled();
  expect(transfers.taskItems.map(({ taskState, error }) => [taskState, error])).toEqual([[6, '项目空间不足']]);
});

test('an upload that met the login page of a network is sent over the next one', async () => {
  const { transfers, settled } = start();
  const announce = '/doc/:projectId/docs/versions/:versionId/files/upload/operateCode';
  // A login page answers with status 200 and HTML, so the status alone doesn't show the failure.
  // With always, the fault stays until clearFaults().
  await server.fail(announce, { status: 200, body: '<html>', always: true });
  await transfers.addUploadTask(...upload('a.txt'));
  await settled();
  expect(transfers.taskItems.map(({ taskState }) => taskState)).toEqual([6]);
  await server.clearFaults();
  // Nobody restarts the transfer by hand: the event alone has to bring the failed row back.
  window.dispatchEvent(new Event('online'));
  await waitFor(() => expect(transfers.taskItems.map(({ taskState }) => taskState)).toEqual([5]));
});

test('transfers that wait while the whole client is offline continue when the user ends that', async () => {
  const { transfers } = start();
  const { storage } = loaded.get('#/core/session') as typeof import('#/core/session');
  const { refreshHome } = loaded.get(
    '#/transport/network/OfflineStateUtil',
  ) as typeof import('#/transport/network/OfflineStateUtil');
  // Here false takes the client offline, and true ends that.
  storage.setOfflineState(false);
  await transfers.addUploadTask(...upload('a.txt'));
  transfers.runTask();
  await new Promise((resolve) => setTimeout(resolve, 50));
  expect(transfers.runningTaskInfo()).toHaveLength(1);
  storage.setOfflineState(true);
  refreshHome();
  await waitFor(() => expect(transfers.taskItems.map(({ taskState }) => taskState)).toEqual([5]));
});

test('an upload that the system ends while another app is open starts again', async () => {
  const { transfers, settled } = start();
  await server.fail('/pfo/v1/upload', { status: 503 });
  await transfers.addUploadTask(...upload('a.txt'));
  transfers.runTask();
  while (!transfers.isRunning()) await new Promise((resolve) => setTimeout(resolve, 2));
  // Arrives while the upload runs. The 503 is given only once, so a second try succeeds, and the
  // row must not stay failed.
  document.dispatchEvent(new Event('visibilitychange'));
  await settled();
  expect(transfers.taskItems.map(({ taskState }) => taskState)).toEqual([5]);
});

test('transfers that wait when the login ends continue after the next one', async () => {
  const { transfers, settled } = start();
  await transfers.addDownloadTask(plan, place);
  await transfers.addUploadTask(...upload('a.txt'));
  const { storage } = loaded.get('#/core/session') as typeof import('#/core/session');
  // Ends the login in the storage without leaving for the login page.
  const left = jest.spyOn(storage, 'gotoLogin').mockImplementation(() => storage.saveLoginToken('', '0'));
  await server.expire('zhanggong');
  await settled(Date.now() + 300);
  // The end of the login is no failure of the files: both rows wait and keep their place.
  expect(transfers.taskItems.map(({ taskState }) => taskState)).toEqual([2, 2]);
  left.mockRestore();
  storage.saveLoginToken(await server.login('zhanggong'), '9001');
  await settled();
  expect(transfers.taskItems.map(({ taskState }) => taskState)).toEqual([5, 5]);
});

test('files are sent to their project while the user is in another one', async () => {
  const { transfers, settled } = start();
  await transfers.addUploadTask(...upload('a.txt'));
  const { storage } = loaded.get('#/core/session') as typeof import('#/core/session');
  // The project changes between queueing and sending. Each row carries the projectId it was added
  // with, and inFolder() looks into that project, 2001.
  storage.saveProject('2002', '滨江花园二期');
  await settled();
  expect((await inFolder()).map(({ name }) => name)).toEqual(['a.txt']);
});

test('the current package still arrives if the user opens another project, and the others wait', async () => {
  start();
  const { FileTask } = require('./index') as typeof import('./index');
  const { storage } = loaded.get('#/core/session') as typeof import('#/core/session');
  // This transport names no owner, so the queue belongs to the user in the current project, unlike
  // the queue of documents.
  const queue = new FileTask({
    queue: 'packages',
    find: async () => null,
    transfer: async (_item, { checkCanceled }) => {
      storage.saveProject('2002', '滨江花园二期');
      // The project has just changed, but the transfer under way must not count as canceled. The
      // second row then waits, because its project is no longer the current one.
      if (checkCanceled?.()) throw new Error('canceled!');
      return {};
    },
  });
  for (const fileId of ['1', '2']) await queue.addDownloadTask({ ...plan, fileId }, place);
  queue.runTask();
  await waitFor(() => expect(queue.taskItems.map(({ taskState }) => taskState)).toEqual([5, 2]));
});

test('if a user has two windows, one of them sends the files, and the other one knows of it', async () => {
  const held = new Set<string>();
  // Imitates navigator.locks for a caller that doesn't want to wait: whoever comes second gets
  // null at once, and the lock is held until the callback of its holder has ended.
  const request = async (name: string, _options: object, hold: (lock: object | null) => Promise<void>) => {
    if (held.has(name)) return hold(null);
    held.add(name);
    await hold({ name });
    held.delete(name);
  };
  Object.defineProperty(navigator, 'locks', { value: { request }, configurable: true });
  try {
    const first = start();
    await first.transfers.addUploadTask(...upload('a.txt'));
    const second = start();
    await second.transfers.load();
    await server.delay('/pfo/v1/upload', 100);
    // The second window gets more time, because it has to learn from the first one that the file
    // has arrived.
    await Promise.all([first.settled(), second.settled(Date.now() + 8000)]);
    expect(second.transfers.taskItems.map(({ name, taskState }) => [name, taskState])).toEqual([['a.txt', 5]]);
    expect((await server.requests()).filter(({ path }) => path === '/pfo/v1/upload')).toHaveLength(1);
  } finally {
    Reflect.deleteProperty(navigator, 'locks');
  }
}, 15_000);

test("a transfer over a mobile connection waits for the user's answer, or for Wi-Fi", async () => {
  const network = jest.requireActual('#/platform/network') as typeof import('#/platform/network');
  // The same object is returned for each query, so changing its type moves the running client to
  // another network.
  const state = { isConnected: true, isInternetReachable: true, type: 'cellular' as 'cellular' | 'wifi' };
  loaded.set('#/platform/network', { ...network, fetchState: async () => state });
  const { transfers, settled } = start();
  const { ActionModal } = loaded.get('#/widgets/dialogs/ActionModal') as typeof import('#/widgets/dialogs/ActionModal');
  const alert = jest.spyOn(ActionModal, 'alert').mockReturnValue(undefined);
  const states = () => transfers.taskItems.map(({ taskState }) => taskState);

  await transfers.addUploadTask(...upload('a.txt'));
  await settled(Date.now() + 200);
  expect([states(), alert.mock.calls.length]).toEqual([[2], 1]);
  // The buttons are in the order of askForMobileData: 0 goes on, 1 waits for Wi-Fi and 2 cancels.
  const press = async (button: number) => {
    alert.mock.lastCall?.[2]?.[button]?.onPress?.();
    await settled(Date.now() + 200);
  };
  expect(alert.mock.calls[0]?.slice(0, 2)).toEqual(['流量提醒', '当前为非Wi-Fi环境，正在使用流量上传，大小约为5.00B']);
  await press(1);
  expect([states(), alert.mock.calls.length]).toEqual([[2], 1]);
  await transfers.addUploadTask(...upload('b.txt'));
  await settled(Date.now() + 200);
  expect(alert).toHaveBeenCalledTimes(2);
  await press(0);
  // The agreement covers only b.txt. The answer for a.txt was to wait for Wi-Fi, and that remains.
  await waitFor(() => expect(states()).toEqual([2, 5]), { timeout: 3000 });

  // An agreement is valid for one choice of files. The user is asked about the next choice, but only once for all its
  // files.
  const choose = async (name: string) => {
    const [file, folder] = upload(name);
    await transfers.addUploadTask(file, { ...folder, choice: 'together' });
    transfers.runTask('together');
    await new Promise((resolve) => setTimeout(resolve, 100));
  };
  await choose('c.txt');
  await choose('d.txt');
  expect([states(), alert.mock.calls.length]).toEqual([[2, 5, 2, 2], 3]);
  await press(2);
  await choose('e.txt');
  // The cancellation removes c.txt and d.txt, and also holds for e.txt, which is added later under
  // the same choice and raises no new question.
  expect([states(), alert.mock.calls.length]).toEqual([[2, 5], 3]);
  state.type = 'wifi';
  await settled();
  expect(states()).toEqual([5, 5]);

  // The next user is not asked about the files of this user, and cannot delete them.
  state.type = 'cellular';
  alert.mockClear();
  const { storage } = loaded.get('#/core/session') as typeof import('#/core/session');
  await transfers.addUploadTask(...upload('c.txt'));
  await settled(Date.now() + 100);
  const [, , [, , cancel] = []] = alert.mock.calls[0] ?? [];
  // The login changes while the dialog is still open, so the button is pressed under another user.
  // The row has to survive that.
  storage.saveLoginToken('next', '9002');
  cancel?.onPress?.();
  await settled(Date.now() + 100);
  expect([states(), alert.mock.calls.length]).toEqual([[5, 5, 2], 1]);
});
