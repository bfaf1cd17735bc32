/*
 * Runs the offline file tasks of a client against a local server, with kills, restarts, logins and
 * changes of project in between. Each start gives a client with fresh modules on the same disk,
 * and the helpers returned with it wait for tasks to begin or to end. Most checks look at what a
 * user would find afterwards: the task rows, the stored files and the requests that reached the
 * server. The server lives through all tests, while the browser storage is emptied before each
 * one.
 */
import { strToU8, zipSync } from 'fflate';
import { emptyBrowserStorage } from '#/platform/testing/browserStorage';
import { isKilled, killAtEachStep } from '#/platform/testing/killableDisk';
import { startServerForClient } from '#/transport/testing/localServer';
import { call } from '../../../server/testHelpers';

/**
 * Both are set before the first test. A client logs in with this token, so start cannot be called
 * earlier.
 */
let server: Awaited<ReturnType<typeof startServerForClient>>;
let token: string;

/** Modules that remember nothing of the store are loaded only once, which makes many restarts fast enough. */
const lasting = [
  '#/core/constants',
  '#/core/env',
  '#/core/i18n',
  '#/core/session',
  '#/platform/cipher',
  '#/platform/events',
  '#/platform/storage/files',
  '#/core/kept/localDataCache',
  '#/transport/network/connectivity',
  '#/transport/request',
  '#/transport/uploads',
  '#/services/webPackage',
  '#/widgets/AppText',
  '#/widgets/overlay/Toast',
];
/**
 * Holds the one copy of each lasting module. State in such a module outlives a restart, so start
 * sets login and project again every time.
 */
const loaded = new Map<string, unknown>();

/** Starts the client in a project. Its memory is new, the disk is not. */
const start = (projectId = 2001) => {
  // Everything outside the list is loaded anew after this reset. Each kept module is registered
  // before the next one loads, so later ones in the list get the kept copies of earlier ones.
  // doMock is needed because, unlike jest.mock, it is not moved to the top of the file, where the
  // kept copy would not exist yet.
  jest.resetModules();
  for (const name of lasting) {
    const known = loaded.get(name) ?? jest.requireActual(name);
    loaded.set(name, known);
    jest.doMock(name, () => known);
  }
  const { storage } = require('#/core/session') as typeof import('#/core/session');
  // Changes the project within a running client, whereas start also discards its memory.
  const enter = (id: number) => {
    storage.saveLastTenant('101');
    storage.saveProject(id, '');
  };
  storage.saveLoginToken(token, '9001');
  enter(projectId);
  // Loaded with require at this point, because an import at the top would keep the modules from
  // before the reset.
  const { OfflineManager2, fileEngine } = require('./index') as typeof import('./index');
  const files = require('#/platform/storage/files') as typeof import('#/platform/storage/files');
  const events = require('#/platform/events') as typeof import('#/platform/events');
  /** Resolves when no task runs or waits any more. */
  const settled = async () => {
    // Looks up the engine at the time of the call, so this watches the project that the user is in
    // by then.
    const { database } = fileEngine();
    for (;;) {
      const waiting = await database.queryTasks({ state: 'waiting' });
      // After a kill, tasks may stay in the state 'waiting' for good. Only the running one counts
      // then, or the loop would not end.
      if (!OfflineManager2.isRunning() && (isKilled() || !waiting.length)) return;
      await new Promise((resolve) => setTimeout(resolve, 5));
    }
  };
  /**
   * Waits until a task of the current user and project runs. The returned function resolves when this task has ended,
   * even if another user is logged in by then.
   */
  const begun = async () => {
    // Taken once and kept: after a change of project or login, fileEngine() would answer with
    // another runner.
    const { runner } = fileEngine();
    const until = async (isRunning: boolean) => {
      while (runner.isRunning() !== isRunning) await new Promise((resolve) => setTimeout(resolve, 5));
    };
    // Without this wait, ended() could resolve before the task has even begun. The check repeats
    // every 5 ms, so tests delay the upload by 100 ms to make sure that the running state is seen.
    await until(true);
    return { ended: () => until(false) };
  };
  return { manager: OfflineManager2, enter, settled, begun, files, events, storage };
};

type Client = ReturnType<typeof start>;

beforeAll(async () => {
  server = await startServerForClient();
  token = await server.login('zhanggong');
});
afterAll(() => server.close());
beforeEach(emptyBrowserStorage);

/**
 * Goes the way of a real photo: a temporary file first, then a copy in the store under a key that
 * the store returns. Tests recognise the file by its content 'photo'.
 */
const takePhoto = async ({ files, manager }: Client, name = 'a.jpg') => {
  await files.writeFile(`/temp/${name}`, 'photo');
  const [photo] = await manager.saveAppFiles([{ path: `/temp/${name}`, name }]);
  return photo as NonNullable<typeof photo>;
};

/**
 * The parameter is the key of the stored photo to be sent, while userKey belongs to the task
 * itself. As the id is fixed, adding the result twice concerns the same task; tests with several
 * tasks override id and userKey.
 */
const upload = (userKey: string, extData: Record<string, unknown> = {}) => ({
  id: 'upload-1',
  taskType: 'PfoUploadTask',
  logicalUserKey: userKey,
  fileSource: 'pfo',
  userKey: 'upload-1',
  extData,
});

/**
 * Counts over all tests so far, so callers compare it with a count taken before.
 */
const uploads = async () => (await server.requests()).filter(({ path }) => path === '/pfo/v1/upload').length;

test('whenever the client is killed, photos reported as saved exist, and so does the file of each entry', async () => {
  let answered: string | undefined;
  await killAtEachStep(
    async () => {
      // Cleared in each round, since the id from the round before belongs to a disk that has been
      // emptied.
      answered = undefined;
      // Only set when the client has reported the photo as saved. A kill before that leaves it
      // undefined, and then only the check of the entries applies.
      answered = (await takePhoto(start())).id;
    },
    async () => {
      const client = start();
      const { data } = await client.manager.queryFiles({ moduleCode: '__App_Offline_File_For_Mobile' });
      // The reverse is not required: a kill between storing and answering may leave an entry that
      // was not reported.
      if (answered) expect(data.map(({ id }) => id)).toContain(answered);
      for (const row of data) {
        expect(await client.files.readFile(await client.manager.filePath(row))).toBe('photo');
      }
      // The next round must begin with an empty disk, or photos of this round would hide a missing
      // one.
      emptyBrowserStorage();
    },
  );
});

test('files that can be downloaded again are left out of backups, and all others are not', async () => {
  const client = start();
  const photo = await client.manager.filePath(await takePhoto(client));
  // Everything before '/offlineFiles/' is the folder of the project, in which the other kinds of
  // data lie too.
  const project = photo.slice(0, photo.indexOf('/offlineFiles/'));
  const others = [
    'basicData/a.json',
    'formData/a.json',
    'taskQuene/formDataTask/a.json',
    'offlineFiles/h5_demo/index.html',
  ];
  for (const name of others) await client.files.writeFile(`${project}/${name}`, '');
  let left: readonly string[] = [];
  const keepOutOfBackup = async (find: () => Promise<readonly string[]>) => {
    left = await find();
  };
  // Has to be registered before tidyStore is loaded below, so that its list of folders arrives in
  // the function above.
  jest.doMock('#/platform/storage/backup', () => ({ keepOutOfBackup }));
  await (require('./tidyStore') as typeof import('./tidyStore')).tidyStore(0);
  // A folder in the list covers everything beneath it, so a comparison of prefixes is enough.
  const isLeftOut = (path: string) => left.some((folder) => path.startsWith(folder));
  const found = [photo, ...others.map((name) => `${project}/${name}`)].filter(isLeftOut);
  // Replies and unpacked web modules can be fetched again. The photo, the picked file and the
  // queue entry exist only on this device, so they must be missing from this list.
  expect(found.map((path) => path.slice(project.length))).toEqual([
    '/basicData/a.json',
    '/offlineFiles/h5_demo/index.html',
  ]);
});

test('an upload killed at any step is finished after a restart, and its photo can always be found', async () => {
  let userKey = '';
  // Builds the state in which each round begins: one photo and one task for it. The task is added
  // without a start, so that it runs in the part that gets killed.
  const prepare = async () => {
    emptyBrowserStorage();
    const client = start();
    userKey = (await takePhoto(client)).userKey;
    await client.manager.addTask(upload(userKey, { removeSourceFile: true }));
  };
  await prepare();
  await killAtEachStep(
    async () => {
      const client = start();
      await client.manager.initManager();
      await client.settled();
    },
    async () => {
      const client = start();
      // The same task is added once more, as a user might do after a restart. The list below must
      // still hold a single task.
      await client.manager.addTask(upload(userKey, { removeSourceFile: true }), true);
      await client.settled();
      const { data: tasks } = await client.manager.queryTasks();
      expect(tasks.map(({ state, error }) => ({ state, error }))).toEqual([{ state: 'finished', error: '' }]);
      const { data } = await client.manager.queryFiles();
      const source = data.find((one) => one.userKey === userKey);
      // The original may be gone after the upload because of removeSourceFile. Its entry stays and
      // holds the server's answer, whose objectId is the key of the copy that is still on the
      // device.
      const { objectId } = JSON.parse(source?.extData ?? '').fileData;
      const copy = data.find((one) => one.userKey === objectId);
      expect(await client.files.readFile(await client.manager.filePath(copy ?? {}))).toBe('photo');
      await prepare();
    },
  );
});

test('a photo that was uploaded is not uploaded again, unless this is requested', async () => {
  const client = start();
  const { userKey } = await takePhoto(client);
  const sendings = async (useUploadedResult: boolean) => {
    const before = await uploads();
    await client.manager.addTask(upload(userKey, { useUploadedResult }), true);
    await client.settled();
    return (await uploads()) - before;
  };
  // The calls run one after another. The first finds no earlier result and sends the photo, the
  // second reuses that result and sends nothing, and the third sends again because reuse is
  // switched off.
  expect([await sendings(true), await sendings(true), await sendings(false)]).toEqual([1, 0, 1]);
});

const packed = (files: Record<string, string>) =>
  Buffer.from(zipSync(Object.fromEntries(Object.entries(files).map(([name, text]) => [name, strToU8(text)]))));

/** Stores a file on the server. */
const store = async (name: string, content: Buffer) => {
  // The upload needs a code that a logged-in user has to request first. The second reply names the
  // stored object, which a download task then asks for.
  const ask = await server.as('zhanggong');
  const code = (await ask('/kelvo/attachment/operationCode', { method: 'POST', body: { name } })).json<{
    data: string;
  }>();
  const answer = await call(`${server.phoneUrl}/pfo/v1/upload?operationCode=${code.data}`, {
    method: 'POST',
    body: content,
  });
  return answer.json<{ objectId: string }>().objectId;
};

test('a package whose download is killed is either complete or missing, and the next try completes it', async () => {
  // The scripts have different names in the two versions, so a folder with files of both can be
  // told from a complete one.
  const [older, newer] = [packed({ 'index.html': '1', 'a/b.js': '1' }), packed({ 'index.html': '2', 'a/c.js': '2' })];
  const [first, second] = [await store('1.zip', older), await store('2.zip', newer)];
  const load = async ({ manager, settled }: Client, objectId: string) => {
    const extData = { objectId, extension: 'zip', needUnzip: true, noCache: true };
    const file = { taskType: 'PfoDownloadTask', fileSource: 'pkg', userKey: 'demo', moduleCode: 'M' };
    await manager.addTask({ ...file, extData }, true);
    await settled();
  };
  const versionOf = async ({ manager, files }: Client) => {
    const folder = await manager.filePath({ fileSource: 'pkg', userKey: 'demo' });
    const version = await files.readFile(`${folder}/index.html`);
    const scripts = await files.readDir(`${folder}/a`);
    // With '1' in the index only b.js may be there, and with '2' only c.js. Any other list means
    // that two versions were mixed or that one is incomplete.
    expect(scripts.map(({ name }) => name)).toEqual([version === '1' ? 'b.js' : 'c.js']);
    return version;
  };

  let client = start();
  // The older version is in place before the first kill, so each round tests a replacement and not
  // a first download.
  await load(client, first);
  const found = new Set<string>();
  await killAtEachStep(
    () => load(client, second),
    async () => {
      // The killed client is replaced in the outer variable, which the next round uses as well.
      client = start();
      found.add(await versionOf(client));
      await load(client, second);
      expect(await versionOf(client)).toBe('2');
      // Puts the older version back, so that the next round has something to replace again.
      await load(client, first);
    },
  );
  // Early kills must leave the old version and later ones the new. If one of the two were missing
  // here, the kills would not have covered both sides of the replacement.
  expect([...found]).toEqual(['1', '2']);
});

test('after a change of project, a running task ends in its own project, and the next one waits', async () => {
  const client = start();
  const { userKey } = await takePhoto(client);
  await server.delay('/pfo/v1/upload', 100);
  await client.manager.addTask({ ...upload(userKey), userKey: '1', id: '1' });
  // Adding this task with true starts the work. The first task is older and therefore runs first,
  // which leaves this one waiting during the change of project.
  await client.manager.addTask({ ...upload(userKey), userKey: '2', id: '2' }, true);
  const running = await client.begun();
  client.enter(2002);
  // The same manager now reads the tables of project 2002, where nothing was added.
  expect((await client.manager.queryTasks()).data).toEqual([]);
  await running.ended();
  // Asked after the end of the task, because a result stored in the wrong project would only show
  // up then.
  expect((await client.manager.queryFiles()).data).toEqual([]);
  client.enter(2001);
  const states = (await client.manager.queryTasks()).data.map(({ id, state }) => [id, state]);
  expect(states).toContainEqual(['1', 'finished']);
  // The runner finishes what it has begun but takes no further task once the user has left the
  // project.
  expect(states).toContainEqual(['2', 'waiting']);
});

test("a photo being uploaded at logout is added to the album after the next login, in its user's name", async () => {
  const client = start();
  const { userKey } = await takePhoto(client);
  const entries = async () => (await server.requests()).filter(({ path }) => path.endsWith('/uploadBatch')).length;
  const before = await uploads();
  await server.delay('/pfo/v1/upload', 100);
  await client.manager.addTask({ ...upload(userKey), taskType: 'AppGalleryUploadTask' }, true);
  const running = await client.begun();
  // The other user logs in while the photo is still on its way to the server.
  client.storage.saveLoginToken(await server.login('lina'), '9002');
  await running.ended();
  // The upload itself was completed, but no album entry was made, as it would have carried the
  // name of the second user.
  expect([(await uploads()) - before, await entries()]).toEqual([1, 0]);

  client.storage.saveLoginToken(token, '9001');
  await client.manager.initManager();
  await client.settled();
  expect((await client.manager.queryTasks()).data).toMatchObject([{ state: 'finished' }]);
  // The upload count is still 1: the task went on from its stored result and only added the
  // missing entry.
  expect([(await uploads()) - before, await entries()]).toEqual([1, 1]);
});

test('a photo is added to the album of its own project, even if the user is in another one by then', async () => {
  const client = start();
  await client.files.writeFile('/temp/a.jpg', 'photo');
  // Four days back, which is 345,600,000 ms, so the time of the photo cannot be confused with that
  // of its upload.
  const monday = Date.now() - 4 * 24 * 3_600_000;
  const [photo] = await client.manager.saveAppFiles([{ path: '/temp/a.jpg', name: 'a.jpg', ctime: monday }]);
  await server.delay('/pfo/v1/upload', 100);
  await client.manager.addTask({ ...upload(photo?.userKey ?? ''), taskType: 'AppGalleryUploadTask' }, true);
  const running = await client.begun();
  client.enter(2002);
  await running.ended();
  // Earlier tests have sent such requests to the same server, so the last one is taken.
  const entry = (await server.requests()).findLast(({ path }) => path.endsWith('/uploadBatch'));
  expect(entry?.path).toBe('/safety/2001/appCloudAlbum/uploadBatch');
  expect(JSON.parse(entry?.body ?? '')).toMatchObject([{ createTime: monday }]);
});

test('a photo of a user without any rights on the album is uploaded', async () => {
  const client = start();
  const { userKey } = await takePhoto(client);
  // The request for the user's rights succeeds but has no content. The task must cope with null
  // and still finish.
  await server.fail('/uaa/auths/moduleAuthTargets/:code', { status: 200, body: null });
  await client.manager.addTask({ ...upload(userKey), taskType: 'AppGalleryUploadTask' }, true);
  await client.settled();
  expect((await client.manager.queryTasks()).data).toMatchObject([{ state: 'finished' }]);
});

test('tasks that wait when the client starts offline continue when there is a network', async () => {
  const client = start();
  const { userKey } = await takePhoto(client);
  await client.manager.addTask(upload(userKey));
  // The argument means the opposite of what the name suggests: false takes the client offline, and
  // true brings it back.
  client.storage.setOfflineState(false);
  await client.manager.initManager();
  // Opening the manager succeeds without a network, but the runner is not started, so the task
  // keeps waiting.
  expect((await client.manager.queryTasks()).data).toMatchObject([{ state: 'waiting' }]);
  client.storage.setOfflineState(true);
  // Returning to the network alone is not noticed here; this event prompts the next try.
  client.events.emit('mainRefresh', {});
  await client.settled();
  expect((await client.manager.queryTasks()).data).toMatchObject([{ state: 'finished' }]);
});

test('no page, event or file shows the credentials of a storage, but a task has them when it runs again', async () => {
  const client = start();
  // Collects whatever could leave the task: events, log output, answers to web pages and the row
  // on disk.
  const seen: unknown[] = [];
  client.events.on('taskStateUpdate', (task) => seen.push(task));
  const log = jest.spyOn(console, 'error').mockImplementation((...args) => void seen.push(args));
  const url = '/sdcard/_quarinData/a.txt';
  await client.files.writeFile(url, 'x');
  const passes = {
    accessKeyId: 'key-id',
    accessKeySecret: 'top-secret',
    bucketName: 'b',
    endpoint: 'http://127.0.0.1:1',
  };
  const task = {
    id: 'o1',
    taskType: 'ObsUploadTask',
    extData: { ...passes, url, objectKey: 'a/b.txt' },
  };
  seen.push(await client.manager.addTask(task, true));
  await client.settled();
  // This second call names neither keys nor endpoint. Its answer must not reveal the stored
  // credentials, and the row read below must still have them.
  seen.push(await client.manager.queryTasks(), await client.manager.addTask({ id: 'o1', extData: { url } }));
  // Reads the table past the manager, because only the raw row shows what is really on the disk.
  // Its name ends in a digest, so it is looked up by its beginning.
  const stored = await (await import('#/platform/storage/sql')).openDatabase('offlinefiles.db');
  const [table] = stored.all<{ name: string }>("SELECT name FROM sqlite_master WHERE name LIKE 't_offline_task%'");
  const [row] = stored.all<{ extData: string }>(`SELECT * FROM "${table?.name}"`);
  seen.push(row);
  log.mockRestore();
  // Proves that the failure was logged and collected. Without it, the next check could pass merely
  // because nothing was recorded.
  expect(JSON.stringify(seen)).toContain('"kind":"error"');
  expect(JSON.stringify(seen)).not.toMatch(/top-secret|key-id/);
  const { openSecrets } = require('./database/secretFields') as typeof import('./database/secretFields');
  expect(await openSecrets(JSON.parse(row?.extData ?? ''))).toMatchObject({ accessKeySecret: 'top-secret' });

  // The credentials are meant for one server only.
  await client.manager.addTask({ id: 'o1', extData: { url, endpoint: 'http://127.0.0.1:2' } });
  const [moved] = stored.all<{ extData: string }>(`SELECT * FROM "${table?.name}"`);
  expect(await openSecrets(JSON.parse(moved?.extData ?? ''))).not.toHaveProperty('accessKeySecret');
});

test.each([
  ['whose credentials can no longer be read', 'failed', '任务的访问凭证已失效，请重新添加任务'],
  ['whose result cannot be stored', 'waiting', ''],
])('a task %s does not run again and again', async (_, state, error) => {
  const client = start();
  const cipher = loaded.get('#/platform/cipher') as typeof import('#/platform/cipher');
  // Required after start, so that the spy below changes the class which this client uses.
  const { OfflineFileDBManager } =
    require('./database/OfflineFileDBManager') as typeof import('./database/OfflineFileDBManager');
  // One secret field is enough to have the options sealed. Each run must then decipher them, which
  // makes the calls of decipher a count of the runs.
  const extData = { accessKeyId: 'key-id', url: '/sdcard/_quarinData/a.txt', objectKey: 'a/b.txt' };
  // Added before the spies are set, since the row has to be stored properly first.
  await client.manager.addTask({ id: 'o1', taskType: 'ObsUploadTask', extData });
  const opened = jest.spyOn(cipher, 'decipher');
  if (state === 'failed') opened.mockRejectedValue(new Error('no key'));
  else jest.spyOn(OfflineFileDBManager.prototype, 'saveTask').mockRejectedValue(new Error('disk full'));
  await client.manager.initManager();
  // Leaves a runner that repeats the task enough time to be caught by the count below.
  await new Promise((resolve) => setTimeout(resolve, 200));
  expect(opened).toHaveBeenCalledTimes(1);
  // In the second case the row is unchanged, because neither a new state nor an error could be
  // written.
  expect((await client.manager.queryTasks()).data).toMatchObject([{ state, error }]);
  // The cipher module is kept across restarts, so a spy left on it would reach the following
  // tests.
  jest.restoreAllMocks();
});

test('stored files have addresses that lead back to them, and missing files have none', async () => {
  // Gives the client a service worker and an origin before it starts, as addresses of stored files
  // are built on them in a browser.
  const serviceWorker = { register: async () => undefined, ready: Promise.resolve({}), controller: {} };
  Object.defineProperty(navigator, 'serviceWorker', { value: serviceWorker, configurable: true });
  Object.defineProperty(globalThis, 'location', { value: { origin: 'http://client' }, configurable: true });
  const { manager, files } = start();
  await files.writeFile('/temp/三层 #1.jpg', 'photo');
  // Spaces, '#', '%' and '/' have a meaning in addresses, so they only survive the way there and
  // back if they are encoded.
  const [photo, other] = await manager.saveAppFiles(
    ['a/b #1%', 'c'].map((userKey) => ({ path: '/temp/三层 #1.jpg', name: '三层 #1.jpg', userKey })),
  );
  // Removes the file but not its entry, which is why the entry is still listed below, without an
  // address.
  await manager.unlinkFile(other ?? {});
  const { data } = await manager.queryFiles({ needUrl: true });
  expect(data.map(({ id, url }) => [id, url?.startsWith('http://client/offline/')])).toEqual([
    [photo?.id, true],
    [other?.id, undefined],
  ]);
  const path = await manager.webUrlToLocalUrl(data[0]?.url);
  expect(await files.readFile(String(path))).toBe('photo');
  // The client's own views use another address for the same file, which pages from a server may not load.
  const address = `file://${String(path).split('/').map(encodeURIComponent).join('/')}`;
  expect(await manager.localUrlToWebUrl(address)).toBe(data[0]?.url);
  // Of the two entries only the photo still has a file, so the other one is left out.
  expect((await manager.queryFiles({ needFilePath: true, allowUrlNull: false })).data).toHaveLength(1);

  const made = await manager.makeThumbnail('/temp/三层 #1.jpg', '/temp/三层 #1.jpg');
  expect(await manager.findThumbnail(made.userKey)).toEqual({ url: made.url });
  expect(await manager.findThumbnail('unknown')).toBeNull();
  await manager.removeFiles([photo ?? {}]);
  expect(await files.exists(String(path))).toBe(false);
  // removeFiles takes the entry away together with the file, unlike unlinkFile above.
  expect((await manager.queryFiles()).data.map(({ id }) => id)).toEqual([other?.id]);
});

test.each([
  ['a file of the client itself', { taskType: 'PfoUploadTask', extData: { url: '/documents/SQLite/session.db' } }],
  ['a file beside the store', { taskType: 'PfoUploadTask', extData: { url: '/temp/../documents/session.db' } }],
  ['the waiting forms of another user', { extData: { url: '/library/quarinLocalStoreData/0/taskQuene/formDataTask' } }],
  [
    'a place outside the documents',
    { taskType: 'UrlDownloadTask', extData: { url: 'http://127.0.0.1:1', folder: '../..', filename: 'session.db' } },
  ],
])('a web page cannot reach %s', async (_, task) => {
  const client = start();
  // The file must exist, so that the task is refused for its path and not because nothing is
  // there.
  await client.files.writeFile('/documents/SQLite/session.db', 'x');
  // A plain task is stored first under the same id. The case with the waiting forms names no type
  // of its own and relies on this one.
  await client.manager.addTask({ id: '1', taskType: 'PfoUploadTask' });
  const run = async () => {
    await client.manager.addTask({ id: '1', ...task }, true);
    await client.settled();
    const [stored] = (await client.manager.queryTasks()).data;
    // A path may be refused when the task is added or when it runs. Throwing the stored error lets
    // one expectation cover both.
    throw new Error(stored?.error);
  };
  await expect(run()).rejects.toThrow('文件路径无效');
});

const document = { id: 'd1', fileSource: 'pfo', userKey: 'd1', moduleCode: 'M' };

test.each([
  ['by its full path', { url: '/{Documents}/_quarinData/报告/a.pdf' }],
  ['by its path in the documents', { url: '报告/a.pdf', folder: '_quarinData' }],
])('a file that a module has downloaded into the documents can be uploaded: %s', async (_, source) => {
  const client = start();
  // The options may hold a login to another system. They belong to the task, and the entry of the
  // downloaded file must not repeat them.
  const options = { headers: { Cookie: 'login elsewhere' } };
  const url = `${server.phoneUrl}/h5/board.html`;
  const place = { url, options, folder: '报告', filename: 'a.pdf' };
  await client.manager.addTask({ ...document, taskType: 'UrlDownloadTask', extData: place }, true);
  await client.settled();
  expect(JSON.stringify(await client.manager.queryFiles())).not.toContain('login elsewhere');

  await client.manager.addTask({ id: 'u1', taskType: 'PfoUploadTask', fileSource: 'pfo', extData: source }, true);
  await client.settled();
  // The download has the same source, so the upload is picked out by its id.
  const sent = (await client.manager.queryTasks({ fileSource: 'pfo' })).data.find(({ id }) => id === 'u1');
  expect(sent).toMatchObject({ state: 'finished', error: '' });
  // Name and extension come from the path, although the content was a web page.
  expect(JSON.parse(sent?.extData ?? '').fileData).toMatchObject({ name: 'a.pdf', extension: 'pdf' });
});

test('a file that the server has not stored stays on the device, whatever the reply says', async () => {
  const client = start();
  const photo = await takePhoto(client);
  // The status reports success, but the body has no objectId, only a message.
  await server.fail('/pfo/v1/upload', { status: 200, body: { message: 'quota' } });
  // With removeSourceFile a wrongly assumed success would delete the only copy of the photo.
  const extData = { versionId: 701, parentId: '7010', removeSourceFile: true };
  await client.manager.addTask({ ...upload(photo.userKey), taskType: 'KDocUploadTask', extData }, true);
  await client.settled();
  expect((await client.manager.queryTasks()).data).toMatchObject([{ state: 'failed', error: 'quota' }]);
  expect(await client.files.readFile(await client.manager.filePath(photo))).toBe('photo');
});

test('the three thousandth task takes no longer than the first one', async () => {
  const client = start();
  let added = 0;
  const add = async (count: number) => {
    const begin = performance.now();
    for (let left = count; left > 0; left -= 1) {
      // The counter runs on across all batches, so each task has a new key and the search for an
      // earlier one finds nothing.
      added += 1;
      await client.manager.addTask({ taskType: 'DownloadTask', fileSource: 'pfo', userKey: `${added}` });
    }
    return performance.now() - begin;
  };
  /** The shortest of several times, because the machine also does other work. */
  const quickest = async () => Math.min(...[await add(50), await add(50), await add(50), await add(50)]);
  // Four batches of 50 leave 200 tasks in the table. With the 3000 added next, the second
  // measurement begins at 3200.
  const first = await quickest();
  await add(3000);
  // If the time grew with the number of tasks, this would take sixty times as long.
  expect(await quickest()).toBeLessThan(6 * first);
});
