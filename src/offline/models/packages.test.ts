/*
 * Tests the downloading, finding, listing and clearing of packages against a local server and an
 * emulated disk. Each test calls `start` for a launch of the client, and calling it again on the
 * same storage stands for a restart. Most of them then load the file list of a version with
 * `list`, queue downloads from it and wait with `settled` before they look at tables and files.
 * The storage, the server and the login are renewed before each test, so `start` must run inside
 * one.
 */
import { waitFor } from '@testing-library/react-native';
import { emptyBrowserStorage } from '#/platform/testing/browserStorage';
import { isKilled, killAtEachStep } from '#/platform/testing/killableDisk';
import { startServerForClient } from '#/transport/testing/localServer';
import { lastingModules } from '../testing/lastingModules';
import type { StoredFile } from './OfflineProjectDataStore';
import type { PackageRow } from './Packages';

let server: Awaited<ReturnType<typeof startServerForClient>>;
let token: string;

const { restart } = lastingModules([
  '#/core/constants',
  '#/core/env',
  '#/core/i18n',
  '#/platform/storage/files',
  '#/platform/network',
  '#/platform/transfer',
  '#/services/bimFiles',
  '#/services/documents',
  '#/services/models',
  '#/transport/network/OfflineStateUtil',
  '#/transport/request',
  '#/transport/showFailure',
  '#/transport/uploads',
  '#/widgets/dialogs/ActionModal',
  '#/widgets/overlay/Toast',
  'sql.js/dist/sql-wasm-inline.js',
]);

/**
 * The modules are required after `restart` instead of imported above, where only their types are,
 * so that they belong to the client being started.
 */
const start = () => {
  const storage = restart(token);
  const models = {
    ...(require('./index') as typeof import('./index')),
    ...(require('./ModelManagerBase') as typeof import('./ModelManagerBase')),
  };
  const files = require('#/platform/storage/files') as typeof import('#/platform/storage/files');
  const { rootPath } = require('../dataFolders') as typeof import('../dataFolders');
  const queue = models.packageQueue();
  // A killed client may still clean up without changing the disk. This must end before the next client starts.
  const settled = async () => {
    const end = Date.now() + 5000;
    // A killed client may keep tasks in its list for good, so only its running work is awaited.
    // Otherwise the list must be empty, too. After five seconds the wait ends without an error,
    // and the expectations of the test have to show what is wrong.
    while (Date.now() < end && (queue.isRunning() || (!isKilled() && queue.runningTaskInfo().length))) {
      await new Promise((resolve) => setTimeout(resolve, 2));
    }
  };
  /** All files below a folder, except the `.nomedia` files that hide them from galleries. */
  const filesIn = async (folder: string): Promise<string[]> => {
    // A folder that was never created counts as empty, so tests can compare with [] in both cases.
    if (!(await files.exists(folder))) return [];
    const entries = await files.readDir(folder);
    const inner = await Promise.all(entries.map((one) => (one.isDirectory ? filesIn(one.path) : one.path)));
    return inner.flat().filter((path) => !path.endsWith('.nomedia'));
  };
  const read = async (address: string) =>
    files.readFile(decodeURIComponent(address.slice(`${location.origin}/offline`.length)));
  return { ...models, ...files, rootPath, queue, settled, filesIn, read, storage };
};

type Client = ReturnType<typeof start>;

/** Does what the list of a version does before the user can choose files in it. */
const list = async (client: Client, versionId: string, docType: 0 | 1) => {
  // Type 0 stands for drawings and 1 for models; the manager of the type knows the address of its
  // store.
  const baseUrl = client.managerOf(docType).baseUrl;
  const files = await client.BimFileChooserPageUtil.downloadModelAndBlueprint(2001, versionId, docType);
  // The list has to be stored, because the device finds packages by the revisions in it.
  await new client.OfflineProjectDataStore().setModelList(2001, versionId, files, baseUrl);
  return files;
};

/**
 * The ID may arrive as a number or as text, so it is compared as text.
 */
const isPlan = ({ fileId }: StoredFile) => String(fileId) === '6011';

beforeAll(async () => {
  Object.assign(globalThis, { location: { origin: 'http://client' } });
  // Looks like a worker that is already registered and controls the page, so nothing waits for
  // one.
  const worker = { register: async () => ({}), ready: Promise.resolve({}), controller: {} };
  Object.defineProperty(navigator, 'serviceWorker', { value: worker, configurable: true });
  server = await startServerForClient();
});
afterAll(() => server.close());
beforeEach(async () => {
  await emptyBrowserStorage();
  await server.reset();
  // `fail` can set any reply, here a successful one for the client's own page. The body is sent as
  // JSON, so the stored page contains the quotation marks, too.
  await server.fail('/lib/bimlib/index.html', { status: 200, body: 'the page', always: true });
  token = await server.login('zhanggong');
});

// The first function runs repeatedly and is killed at a different step each time. The second one
// then starts a new client on the disk as it was left, and checks the result. This takes many
// rounds, hence the long time limit.
test('a package interrupted at any step is complete after the restart, and no leftovers fill the device', async () => {
  // Packages do not need the bills, which would only make the test longer.
  for (const feature of ['quality', 'safety']) {
    // For 'quality' this gives
    // '/quality/:projectId/qualityInventory/all/drawings/:fileId/drawingPositions'. The refusal
    // must last, as every round asks again; storeBills only logs it.
    const bills = `/${feature}/:projectId/${feature}Inventory/all/drawings/:fileId/drawingPositions`;
    await server.fail(bills, { status: 403, always: true });
  }
  const fetchDrawing = async (client: Client) => {
    const files = await list(client, '601', 0);
    await new client.BlueprintPackageDownloader().downloadMultiItems(files, '601');
    await client.settled();
  };
  await killAtEachStep(
    () => fetchDrawing(start()),
    async () => {
      const client = start();
      // Loads the stored queue and runs it, which continues the interrupted download.
      await client.openModels();
      await client.settled();
      const manager = new client.BlueprintManagerBase();
      // If the drawing was not queued yet, the user chooses it again.
      if (!(await manager.findPackage('6011', '601'))) await fetchDrawing(client);
      const { url = '' } = (await manager.findPackage('6011', '601')) ?? {};
      expect(await client.read(url)).toBe('"the page"');
      const manifest = JSON.parse(await client.read(url.replace('index.html', 'manifest.json')));
      expect(manifest).toMatchObject({ kind: 'drawing', files: [{ url: 'drawing.svg' }] });
      expect(await client.read(url.replace('index.html', 'drawing.svg'))).toMatch(/^<svg.*<\/svg>\s*$/s);
      expect(await client.filesIn(client.folders.temp)).toEqual([]);
      // The three files read above are among these four. The exact number also reveals a second
      // copy or the remains of the first attempt.
      expect(await client.filesIn(`${client.rootPath}/bimcache`)).toHaveLength(4);

      await manager.deleteModel({ fileId: '6011' }, '601');
      expect(await client.filesIn(`${client.rootPath}/bimcache`)).toEqual([]);
      // beforeEach runs only once for all rounds, so each round has to leave an empty device to
      // the next.
      await emptyBrowserStorage();
    },
  );
}, 180_000);

test('a package that is being unpacked while the user clears the device leaves no files there', async () => {
  const client = start();
  const files = await list(client, '601', 0);
  const zip = require('#/platform/storage/zip') as typeof import('#/platform/storage/zip');
  // Taken before the spy replaces it; otherwise the mock would have no way to the real function.
  const { unzip } = zip;
  // At this moment the transfer has saved its row as unfinished, but unpacked nothing. Clearing
  // removes the row, and the unpacking then writes files that no row mentions. The transfer has to
  // notice this and remove them itself.
  jest.spyOn(zip, 'unzip').mockImplementationOnce(async (...given) => {
    await client.clearModels();
    return unzip(...given);
  });
  await new client.BlueprintPackageDownloader().downloadMultiItems(files, '601');
  await client.settled();
  expect(await client.filesIn(`${client.rootPath}/bimcache`)).toEqual([]);
});

test('models on the device can be listed, searched and opened with trees, until the cache is cleared', async () => {
  const client = start();
  const versions = [
    { versionId: '501', versionName: '施工图第二版', released: true },
    { versionId: '500', versionName: '施工图第一版', released: true },
  ];
  const store = new client.OfflineProjectDataStore();
  await store.setModelVersions(2001, '/construct-model/model', versions);
  await client.openModels();
  const files = await list(client, '501', 1);
  const download = async () => {
    await new client.OfflinePackageDownloader().downloadMultiItems(files, '501');
    await client.settled();
    return (await new client.ModelManagerBase().packages()).rows.length;
  };
  // A file that the server refuses must not stop the others.
  await server.fail('/kelvo/model/offline/data/:versionId/files/:fileId');
  // A tree whose request fails once must not be stored as empty.
  await server.fail('/kelvo/doc/model/containers/501/files/F1/tree');
  // The refused file is missing after the first round. The second round must add exactly this one,
  // without a second row for those already there.
  const arrived = await download();
  expect(arrived).toBeGreaterThan(0);
  expect(await download()).toBe(arrived + 1);

  const { getBimFileAll } = require('#/services/bimFiles') as typeof import('#/services/bimFiles');
  const { getDocsFilesChildrens, getDocsFilesMeta, getDocsRoot, getDocsVersions } =
    require('#/services/documents') as typeof import('#/services/documents');
  const { searchModuleBlueprint } = require('#/services/models') as typeof import('#/services/models');
  // Despite its name, setOfflineState(false) takes the client off the network, and true brings it
  // back. From here on, the answers come from the device.
  client.storage.setOfflineState(false);
  const known = await getBimFileAll('501', 'R', 1, '/construct-model/model');
  // The server never finishes the package of F3.
  expect(known.map(({ fileId }) => fileId)).toEqual(
    files.map(({ fileId }) => fileId).filter((fileId) => fileId !== 'F3'),
  );
  // The list was stored with the newest version first, but getDocsVersions returns the newest
  // last, so this is '501'.
  const newest = (await getDocsVersions(2001, '/construct-model/model')).at(-1)?.versionId ?? '';
  const root = await getDocsRoot(2001, newest, '/construct-model/model');
  const top = await getDocsFilesChildrens(2001, newest, { fileId: root.fileId }, '/construct-model/model');
  expect(top.map(({ fileId }) => fileId)).toContain('F0');
  // A design stage may have a store of its own.
  const stage = '/second-stage/model';
  // Stores the same files under a second address. The packages must be found through either,
  // although they were downloaded through the first.
  await store.setModelList(2001, '501', (await store.getModelList(2001, '501')) ?? [], stage);
  for (const base of ['/construct-model/model', stage]) {
    const folder = await getDocsFilesChildrens(2001, '501', { fileId: 'F0' }, base);
    expect(folder.map(({ name }) => name)).toEqual(['1号楼.rvt']);
    expect((await getDocsFilesMeta(2001, '501', 'F1', base)).name).toBe('1号楼.rvt');
  }
  // Files that were downloaded as documents are listed beside the packages.
  const { OfflineFileStore } = require('../fileTasks') as typeof import('../fileTasks');
  const { writeFile } = require('#/platform/storage/files') as typeof import('#/platform/storage/files');
  const paper = { fileSource: 'kdoc', shareLevel: 1, userKey: 'F3_1', extension: 'rvt' } as const;
  // Writing this file is all that makes F3 count as downloaded: it has no package, and its content
  // does not matter.
  await writeFile(new OfflineFileStore().downloadFilePath(paper), 'x');
  const { parentId } = files.find(({ fileId }) => fileId === 'F3') ?? {};
  const beside = await getDocsFilesChildrens(2001, '501', { fileId: parentId }, '/construct-model/model');
  expect(beside.map(({ fileId }) => fileId)).toContain('F3');
  // The suffix 'rvt' makes the search look among the models; with another one it would look among
  // the drawings.
  const found = await searchModuleBlueprint(2001, '501', '1号楼', 'rvt', true);
  expect(found?.data).toContainEqual(expect.objectContaining({ fileId: 'F1', name: '1号楼.rvt' }));
  // One request for a tree of F1 failed above. loadTrees asks up to three times, so the list must
  // be there.
  const trees = await new client.ModelTreeManager().getModelTreeData('501', 'F1', 2);
  expect(trees?.treeFloorList?.map(({ name }) => name)).toContain('4层');
  client.storage.setOfflineState(true);

  // Without this, a size of 0 after clearing would prove nothing.
  expect(await client.modelsSize()).toBeGreaterThan(0);
  await client.clearModels();
  expect([await client.modelsSize(), await client.filesIn(`${client.rootPath}/bimcache`)]).toEqual([0, []]);
}, 30_000);

test('without a network a store lists the versions seen last, not only those with packages', async () => {
  const client = start();
  const { requestSlots } = require('#/transport/request') as typeof import('#/transport/request');
  const { offlineAnswers } = require('../storedReplies') as typeof import('../storedReplies');
  const { getDocsVersions } = require('#/services/documents') as typeof import('#/services/documents');
  // Has requests answered from stored replies while there is no network, as in the running client.
  Object.assign(requestSlots, offlineAnswers);
  await client.openModels();
  const base = '/construct-model/model';
  const older = { versionId: '501', versionName: '第二版', released: true };
  await new client.OfflineProjectDataStore().setModelVersions(2001, base, [older]);
  const newest = async () => (await getDocsVersions(2001, base)).at(-1)?.versionId;
  client.storage.setOfflineState(false);
  // The server has not been asked yet, so this is the version stored by hand.
  expect(await newest()).toBe('501');
  client.storage.setOfflineState(true);
  const seen = [{ ...older, versionId: '502' }, older];
  await server.fail(`${base}/:projectId/docs/versions`, { status: 200, body: seen });
  expect(await newest()).toBe('502');
  client.storage.setOfflineState(false);
  // The reply may be stored only after the request has returned, so the expectation is repeated
  // until it holds.
  await waitFor(async () => expect(await newest()).toBe('502'));
  client.storage.setOfflineState(true);
});

test('queued drawings still arrive after their project goes offline, and a cleanup keeps their bills', async () => {
  const client = start();
  const { requestSlots } = require('#/transport/request') as typeof import('#/transport/request');
  const { offlineAnswers } = require('../storedReplies') as typeof import('../storedReplies');
  const { setOfflineModal } =
    require('#/transport/network/connection') as typeof import('#/transport/network/connection');
  const { clearDownloads } = require('../clearCache') as typeof import('../clearCache');
  const { getBluePrintDots } = require('#/services/quality') as typeof import('#/services/quality');
  Object.assign(requestSlots, offlineAnswers);
  const files = await list(client, '601', 0);
  // The reply takes 300 ms and the project goes offline after about 100 ms, so the change falls
  // into the time when the packages are being requested.
  await server.delay('/kelvo/model/offline/data/:versionId/files/:fileId', 300);
  const queueing = new client.BlueprintPackageDownloader().downloadMultiItems(files, '601');
  await new Promise((resolve) => setTimeout(resolve, 100));
  setOfflineModal(true);
  await queueing;
  await client.settled();
  // A missing reply about a package looks the same as one still being built. This text would
  // therefore show that the queue was cut off from the server by the offline project.
  expect(client.queue.taskItems.map(({ error }) => error)).not.toContain('正在生成离线包，请稍后重试');
  expect(await new client.BlueprintManagerBase().findPackage('6011', '601')).toBeDefined();
  const bills = async () => (await getBluePrintDots(2001, '6011'))?.data ?? [];
  expect(await bills()).not.toHaveLength(0);
  // Clears the downloads, but the bills have to survive, since they may be needed for work without
  // a network.
  await clearDownloads();
  expect(await bills()).not.toHaveLength(0);
  setOfflineModal(false);
}, 30_000);

test('a drawing of another design stage is downloaded from the version to which it belongs', async () => {
  const client = start();
  const files = await list(client, '601', 0);
  // The version of the stage contains it, too.
  await new client.BlueprintPackageDownloader().downloadMultiItems(files, '901');
  await client.settled();
  const { rows } = await new client.BlueprintManagerBase().packages();
  // The files were listed for version 601 but chosen in 901, and the row must carry the latter.
  expect(rows.map(({ fileId, versionId }) => [fileId, versionId])).toContainEqual(['6011', '901']);
});

test('drawings chosen before a change of project are queued in the project where they were chosen', async () => {
  const client = start();
  const files = await list(client, '601', 0);
  // Folders and files that are not converted have no package, so they are not expected in the
  // queue.
  const ready = files.filter(({ folder, convertStatus }) => !folder && convertStatus === 'success');
  const queueing = new client.BlueprintPackageDownloader().downloadMultiItems(files, '601');
  // This runs before the downloader's first await has finished, so the downloader must have taken
  // note of the project at once.
  client.storage.saveProject(2002, '');
  await queueing;
  // `client.queue` was created for the first project, while packageQueue() now returns the queue
  // of project 2002, which must stay empty.
  expect(client.queue.taskItems).toHaveLength(ready.length);
  expect(client.packageQueue().taskItems).toEqual([]);
});

// The columns are a description, the revisions on the device, the highest revision allowed, the
// expected state and the revision that opens. With revisions 3 and 1 and a limit of 2, revision 3
// is ruled out and 1 opens.
test.each([
  ['the newest', [3, 1], undefined, { isDownloaded: true, isNeedUpdate: false, versionIndex: 3 }, 3],
  ['an older one', [1], undefined, { isDownloaded: true, isNeedUpdate: true, versionIndex: 1 }, 1],
  ['the newest up to the revision of a record', [3, 1], 2, { isNeedUpdate: false }, 1],
  ['none', [], undefined, { isDownloaded: false, isNeedUpdate: false, versionIndex: 3 }, undefined],
])('which package opens for a file in its third revision: %s', (_what, revisions, limit, state, opened) => {
  const { Packages } = require('./Packages') as typeof import('./Packages');
  const row = (revision: number) => ({ fileId: '7', versionId: '501', versionIndex: String(revision) }) as PackageRow;
  // Revision 9 belongs to another version. It is higher than all others, so it would win if
  // versions were mixed up.
  const packages = new Packages([...revisions.map(row), { ...row(9), versionId: '500' }]);
  // The ID is a number here and text in the rows, as in real data; both must count as the same
  // file.
  const file = { fileId: 7, name: '1号楼.rvt', versionIndex: 3 };
  expect(packages.updateOf(file, 501)).toMatchObject(state);
  expect(packages.newest(file, 501, limit)?.versionIndex).toBe(opened?.toString());
});

test.each(['converting', 'failed'])(
  'a downloaded drawing stays available while the conversion of its next revision is in the state %s',
  async (convertStatus) => {
    const client = start();
    const files = await list(client, '601', 0);
    await new client.BlueprintPackageDownloader().downloadSingleItem(files.find(isPlan) as StoredFile, '601');
    await client.settled();
    const path = '/construct-model/drawing/:projectId/docs/versions/:versionId/files/children';
    // The plan is now in revision 2, which is not converted. It is therefore listed as revision 1
    // with newestIndex 2, and so still matches the package downloaded before.
    const changed = files.map((file) => (isPlan(file) ? { ...file, versionIndex: 2, convertStatus } : file));
    // The added file has neither a revision nor a conversion state. It counts as revision 1, so no
    // earlier one is looked for.
    const body = [...changed, { fileId: 1, name: '新图.dwg' }];
    await server.fail(path, { status: 200, body });
    await list(client, '601', 0);
    const manager = new client.BlueprintManagerBase();
    // The user is told that there is a newer revision.
    expect(await manager.findPackage('6011', '601')).toMatchObject({ versionIndex: 1, listedIndex: 2 });
    expect((await manager.getDownloadedModelListByVersion(2001, '601')).filter(isPlan)).toHaveLength(1);
  },
);

test('an empty reply hides neither the versions nor the files that the device knows', async () => {
  const client = start();
  const store = new client.OfflineProjectDataStore();
  const { baseUrl } = client.managerOf(1);
  await client.storeLatestFiles(baseUrl, store);
  const known = async () => [await store.getModelVersions(2001, baseUrl), await store.getModelList(2001)];
  const before = await known();
  // Each request gets an empty reply in turn, while the first call above has stored real lists.
  for (const path of ['docs/versions', 'docs/versions/:versionId/files/children']) {
    await server.fail(`${baseUrl}/:projectId/${path}`, { status: 200, body: null });
    await client.storeLatestFiles(baseUrl, store);
  }
  expect(await known()).toEqual(before);
  // Makes sure that there was something to lose; two empty lists would also be equal.
  expect(before.map((list) => Boolean(list?.length))).toEqual([true, true]);
});

test.each([
  ['an older version', true, '500'],
  ['the latest release', false, '501'],
  ['a version that is not released yet', false, '502'],
  ['another design stage', false, '901'],
])('with a model of %s, the notice about a new release is shown: %s', async (_what, isNeedUpdate, versionId) => {
  const client = start();
  // Only 502 is unreleased, so 501 is the latest release. Of the four cases, only 500 is older
  // than that, and 901 is not in this list at all.
  const versions = ['502', '501', '500'].map((id) => ({ versionId: id, released: id !== '502' }));
  await server.fail('/construct-model/model/:projectId/docs/versions', { status: 200, body: versions });
  const { Packages } = require('./Packages') as typeof import('./Packages');
  const packages = new Packages([{ fileId: 'F1', versionId } as PackageRow]);
  // The row is given directly, so that no package has to be downloaded for each case.
  jest.spyOn(client.ModelManagerBase.prototype, 'packages').mockResolvedValue(packages);
  expect(await client.BimFileChooserPageUtil.isQualityModelUpdate(2001)).toMatchObject({ isNeedUpdate });
});
