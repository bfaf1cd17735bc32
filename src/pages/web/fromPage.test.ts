/*
 * Runs the client's functions for web modules against a local server and checks which files,
 * addresses and records pass through them. `beforeAll` logs in and writes a file with a known
 * text; the tests then send actions through `ask`, as a web page would, or call the functions that
 * filter page data directly. A file that got out shows as a second copy of its text, as an upload,
 * or as its path in the data handed on. All tests share one client and its storage, so they depend
 * on the login and the files made here.
 */
import type { PageView } from '#/bridge/PageView';
import { clientAndServer } from '#/transport/testing/localServer';

/**
 * The requires stand inside the function, so they run when it is called and not when the test file
 * loads. `./bridgeSlots` is included for its side effect: it fills the `bridgeSlots` that the line
 * after it returns.
 */
const load = () => ({
  ...(require('#/bridge/fromPage') as typeof import('#/bridge/fromPage')),
  ...(require('#/bridge/registry') as typeof import('#/bridge/registry')),
  ...(require('#/bridge/PageView') as typeof import('#/bridge/PageView')),
  ...(require('#/core/session') as typeof import('#/core/session')),
  ...(require('#/platform/storage/files') as typeof import('#/platform/storage/files')),
  ...(require('#/platform/storage/interruptedForm') as typeof import('#/platform/storage/interruptedForm')),
  ...(require('./bridgeSlots') as object),
  ...(require('#/bridge/slots') as typeof import('#/bridge/slots')),
  ...(require('#/offline/fileTasks') as typeof import('#/offline/fileTasks')),
  ...(require('#/offline/projectQueues') as typeof import('#/offline/projectQueues')),
});

const { server, client } = clientAndServer(load);

/**
 * This file stands for data of the client that no module was given. `own`, in contrast, names a
 * file by its key, and the client works out the path itself.
 */
const secret = '/documents/SQLite/session.db';
const own = { fileSource: 'app', userKey: 'own' };
// The values saved here return in later tests: tenant 101 in the header that the server receives,
// project 2001 in the rights of the module that is opened by its code.
beforeAll(async () => {
  const { storage } = client;
  storage.saveLoginToken(await server.login('zhanggong'), '9001');
  storage.saveLastTenant('101');
  storage.saveProject(2001, '');
  // The user leaves the album with the photos that were already selected.
  client.bridgeSlots.openOwnAlbum = (answer, _max, _navigation, _title, selected = []) => answer(selected, true);
  URL.createObjectURL = () => 'blob:photo';
  await client.writeFile(secret, 'top secret');
  await client.writeFile(await client.OfflineManager2.filePath(own), 'photo');
});

/** Calls a function of the client as a web page does, and waits for the reply. */
const ask = (action: string, data: object): Promise<string> =>
  new Promise((resolve) => {
    // Other scripts may run in the page as well, so only the one that names the callback counts as
    // the reply. Without a reply the promise stays pending, and a test that awaits it fails by its
    // timeout.
    const run = (script: string) => script.includes('onAnswer') && resolve(script);
    const view: PageView = new client.PageView({ run, reload: jest.fn(), goBack: () => false }, 'https://own', 'p');
    client.onApiMessage(action, { callbackName: 'onAnswer', key: 'k', ...data }, view);
  });

/** Finds the files on the device that contain the secret. */
const copies = async (folder: string): Promise<string[]> => {
  // A folder that does not exist counts as empty, so the search can name folders that a test never
  // created.
  const entries = await client.readDir(folder).catch(() => []);
  const found = await Promise.all(
    entries.map(async ({ path, isDirectory }) => {
      if (isDirectory) return copies(path);
      return (await client.readFile(path)).includes('top secret') ? [path] : [];
    }),
  );
  return found.flat();
};

const uploads = async () => (await server.requests()).filter(({ path }) => path === '/pfo/v1/upload').length;

/**
 * The length is that of the real content, 'top secret' with 10 characters, so a refusal cannot be
 * due to a wrong size.
 */
const file = { name: 'a.jpg', length: 10, path: secret };
const upload = { id: 'u1', taskType: 'PfoUploadTask', fileSource: 'pfo', userKey: 'u1' };

test.each<[string, object]>([
  ['videorecord', { capture: 'waterCamera', filePath: secret, needEdit: false }],
  ['videorecord', { retFiles: [file], maxLength: 9 }],
  ['openLocalPhotoAlbumPage', { defaultData: [file] }],
  ['saveCacheFilePfo', { fileData: file }],
  ['saveCacheFilePfo', { fileData: { name: 'a.jpg', ...own, thumbnailPath: secret } }],
  ['addFilesExcludeSameKey', { files: [file] }],
  ['addTask', { taskData: { ...upload, extData: { url: secret } } }],
  ['openFile', { path: `file://${secret}` }],
])('a module that calls %s with a file that it was not given gets nothing of it: %j', async (action, data) => {
  const before = await uploads();
  await ask(action, data);
  // Copying or uploading may go on after the reply, so the test allows it 50 ms before it looks
  // for traces.
  await new Promise((resolve) => setTimeout(resolve, 50));
  expect(await uploads()).toBe(before);
  const everywhere = await Promise.all(['/documents', '/library', '/caches', '/temp', '/sdcard'].map(copies));
  // The search also finds the original under `/documents`. Exactly one hit therefore means that no
  // copy was made and that the original is still there.
  expect(everywhere.flat()).toEqual([secret]);
});

// Nothing in this run has handed out the path, as after a restart. It is accepted all the same,
// unlike `secret`, which lies outside the picker's folder in the caches.
test('a module can still send a photo that was taken for it before a restart of the client', async () => {
  const path = '/caches/ImagePicker/6f1c.jpg';
  await client.writeFile(path, 'photo');
  expect(await client.fileFromPage({ name: '梁底.jpg', randomKey: 'k1', path })).toMatchObject({ path });
});

// Null is dropped only from the list of files. In `description` and `readings` it is data and has
// to stay, and the second file keeps its `objectId` while it loses both paths. `NewPage` is
// filtered because it is in `storage.screens`; `ThirdPage` is not there, so `toBe` expects the
// very same object back.
test('a form that a module opens gets its whole record, but no files that the module was not given', () => {
  const { storage, paramsFromPage } = client;
  storage.screens = { NewPage: () => null };
  const files = [null, { objectId: 'ob-1', path: secret, thumbnailPath: `file://${secret}` }];
  const record = { item: { description: null, readings: [1, null, 3], files } };
  expect(paramsFromPage('NewPage', record)).toEqual({
    item: { description: null, readings: [1, null, 3], files: [{ objectId: 'ob-1' }] },
  });
  // Data from one module to another is passed on unchanged.
  expect(paramsFromPage('ThirdPage', record)).toBe(record);
});

// The second and third cases lead to the same file once the path is resolved:
// `/caches/../documents/SQLite/session.db` is `/documents/SQLite/session.db`. The others use the
// home folder, other schemes, or `file:` without the two slashes, and the keys vary because a form
// may read any of them.
test.each([
  { path: secret },
  { path: `//.${secret}` },
  { cover: `/caches/..${secret}` },
  { file: { uri: '~/Documents/session.db', name: 'a.jpg' } },
  { file: { uri: 'content://client/session.db' } },
  { file: { uri: 'ph://1' } },
  { url: `file:${secret}` },
])('a form gets no path through which its photos would include %j', (photo) => {
  client.storage.screens = { NewPage: () => null };
  // The whole result is searched as text, so a path is found under whatever key it remains. The
  // name must still be there, which shows that the photo itself was not dropped.
  const handed = JSON.stringify(client.paramsFromPage('NewPage', { files: [{ name: 'a.jpg', length: 9, ...photo }] }));
  expect(handed).toContain('a.jpg');
  expect(handed).not.toMatch(/session|ph:/);
});

test('a module may request a path or a whole address, also offline', async () => {
  const { BASE_URL } = require('#/core/env') as typeof import('#/core/env');
  const path = '/basis/sysconfig/configs/global_page_watermark';
  const read = (url: string) => ask('fetchNative', { req: { url, method: 'GET' } });
  // The script passes the body of the reply to the callback, followed by `true`.
  expect(await read(BASE_URL + path)).toContain('{"data":false}, true');
  client.storage.setOfflineState(false);
  for (const url of [path, BASE_URL + path]) expect(await read(url)).toContain('{"data":false}, true');
  // The client is shared, so the tests below need the former state again.
  client.storage.setOfflineState(true);
});

// Null stands for a value that the module does not know. The tenant expected here is the one saved
// in `beforeAll`, and the names are in lower case because Node's server reports headers that way.
test('a header that a module does not know does not replace that of the client', async () => {
  await ask('fetchNative', { req: { url: '/uaa/user', headers: { 'X-PELTO-TENANT': null, 'Content-Type': null } } });
  const sent = (await server.requests()).findLast(({ path }) => path === '/uaa/user');
  expect(sent?.headers).toMatchObject({ 'x-pelto-tenant': '101', 'content-type': 'application/json;charset=utf-8' });
});

// These values look like paths but name positions in a tree or resources of the server. The filter
// has to tell them from files on the device, even where an address contains `/documents/`.
test('paths within a tree and addresses of the server are kept', () => {
  client.storage.screens = { NewPage: () => null };
  const record = {
    qualityCheckpointFullPath: '/主体结构//',
    selectedItems: [
      { id: 3, path: '/1/2/3', treePath: '1/2', url: '/data/3', link: 'https://own.example/documents/3' },
    ],
  };
  expect(client.paramsFromPage('NewPage', record)).toEqual(record);
});

// The key decides which file is meant: the path that the module sent along is replaced by the one
// that the client derives from `own`.
test('the album page says which photo was chosen, but not where the file is', async () => {
  const photo = await client.photoFromPage({ ...own, name: 'a.jpg', path: secret, thumbnailPath: secret });
  expect(photo).toMatchObject({ ...own, name: 'a.jpg', path: await client.OfflineManager2.filePath(own) });
  expect(JSON.stringify(photo)).not.toContain(secret);
});

// In both cases one of the two names is a client page, once the page that is saved and once the
// target of its link. Either is enough for the files to be filtered.
test.each([
  ['NewPage', 'ThirdPage'],
  ['ThirdPage', 'NewPage'],
])('page data saved for %s, with a link to %s, is restored without paths to other files', async (name, type) => {
  client.storage.screens = { NewPage: () => null };
  await ask('saveHistoryData', { pageData: { name }, navigationData: { type, item: { files: [file] } } });
  const kept = await client.loadData();
  expect(kept).toMatchObject({ pageData: { name }, navigationData: { type, item: { files: [{ name: 'a.jpg' }] } } });
  expect(JSON.stringify(kept)).not.toContain(secret);
});

// The message names no page. `NewPage` becomes known only when the code is looked up in the
// rights, so the filter has to work on the page that was found.
test('a page that a module opens by its code alone gets no paths to other files', async () => {
  const { storage, PageView } = client;
  storage.screens = { NewPage: () => null };
  // The spy must be in place before the message is sent. It catches the arguments of the next
  // `pushNext`, and no page is opened.
  const opened = new Promise((resolve) => {
    jest.spyOn(storage, 'pushNext').mockImplementationOnce((...given) => resolve(given));
  });
  const moduleCode = 'Tellan_Integration_Quality_Manage_For_Mobile';
  const module = { id: 1, code: moduleCode, name: '质量检查', path: 'NewPage', loaded: true };
  storage.setActionRightsAll(2001, { availableMenus: [], availableModules: [{ [moduleCode]: module }] } as never);
  const view = new PageView({ run: jest.fn(), reload: jest.fn(), goBack: () => false }, 'https://own', 'p');
  client.onApiMessage('openMessage', { mobile: { moduleCode, item: { files: [file] } } }, view);
  expect(await opened).toMatchObject([undefined, 'NewPage', { item: { files: [{ name: 'a.jpg' }] } }]);
  expect(JSON.stringify(await opened)).not.toContain(secret);
});

// Only an explicit `success: false` counts as a refusal. Null, a bare id and an empty record all
// mean that the server has taken the form.
test.each([
  ['nothing', null, '已同步'],
  ['an id', 7001, '已同步'],
  ['an empty record', {}, '已同步'],
  ['a refusal', { success: false }, '失败'],
])('a new record that a module queues, with %s as the reply', async (what, body, state) => {
  // Every case gets an address of its own, such as `/own/an-empty-record`, because the queue is
  // shared and the form is found again by its address.
  const url = `/own/${what.replaceAll(' ', '-')}`;
  await server.fail(url, { status: 200, body });
  await ask('saveCacheForm', { formData: { url, method: 'post', dataType: 'quality' } });
  const queue = client.projectQueues().formDataTask;
  const form = queue.taskItems.find((one) => one.url === url);
  // The callback may come without a message first, so the promise waits for a call that has one
  // before the state is read.
  await new Promise((done) => queue.startTask(form ?? { id: '' }, (_ok, message) => message && done(message)));
  expect(form?.taskItemState.name).toBe(state);
});

// React Native sends the file itself when a request body is an object with a `uri`. As JSON text
// the same object is harmless data.
test('a module can send texts, but no file of the phone in place of a text', () => {
  const { body } = client.requestFromPage({ method: 'POST', body: { uri: `file://${secret}` } });
  expect(body).toBe(JSON.stringify({ uri: `file://${secret}` }));
});

test('a section narrows the models that a module offers, but not the drawings', () => {
  const open = jest.spyOn(client.storage, 'pushNext').mockImplementation();
  const offered = ['chooseModel', 'chooseBlueprint'].map((action) => {
    // The page is not opened, so no reply is awaited. The next line reads the call at once, which
    // requires the action to call `pushNext` synchronously.
    void ask(action, { config: { selectedSegment: { buildingIds: '3' } } });
    return Object(open.mock.lastCall?.[2]).relevantData.selectedSegment;
  });
  expect(offered).toEqual([{ buildingIds: '3' }, undefined]);
  open.mockRestore();
});

// The picture may come as `url` or as `thumbUrl`. In both cases the reply has to carry it as
// `thumbUrl`.
test.each([{ url: 'https://own/a.jpg' }, { url: null, thumbUrl: 'https://own/a.jpg' }])(
  'an uploaded photo that a module passes back after a restart keeps its picture: %j',
  async (picture) => {
    const photo = { name: 'a.jpg', randomKey: 'k2', fileData: { objectId: 'ob-1' }, ...picture };
    expect(await ask('addFilesExcludeSameKey', { files: [photo] })).toContain('"thumbUrl":"https://own/a.jpg"');
  },
);
