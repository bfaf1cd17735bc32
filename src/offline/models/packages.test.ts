import { emptyBrowserStorage } from '#/platform/testing/browserStorage';
import { isKilled, killAtEachStep } from '#/platform/testing/killableDisk';
import { startServerForClient } from '#/services/testing/localServer';

let server: Awaited<ReturnType<typeof startServerForClient>>;
let token: string;

/** What remembers nothing of packages is loaded once, which makes many restarts affordable. */
const lasting = [
  '#/core/constants',
  '#/core/env',
  '#/core/i18n',
  '#/core/session',
  '#/platform/files',
  '#/platform/network',
  '#/platform/transfer',
  '#/services/bimFiles',
  '#/services/documents',
  '#/services/models',
  '#/services/network/OfflineStateUtil',
  '#/services/request',
  '#/services/tellFailure',
  '#/services/uploads',
  '#/widgets/ActionModal',
  '#/widgets/Toast',
  'sql.js/dist/sql-wasm-inline.js',
];
const loaded = new Map<string, unknown>();

/** The client as after a start, in a project; its memory is new, the disk is not. */
const start = () => {
  jest.resetModules();
  for (const name of lasting) {
    const known = loaded.get(name) ?? jest.requireActual(name);
    loaded.set(name, known);
    jest.doMock(name, () => known);
  }
  const { storage } = require('#/core/session') as typeof import('#/core/session');
  storage.saveLoginToken(token, '9001');
  storage.saveLastTenant('101');
  storage.saveProject(2001, '');
  const models = require('./index') as typeof import('./index');
  const files = require('#/platform/files') as typeof import('#/platform/files');
  const { rootPath } = require('../fileStore') as typeof import('../fileStore');
  const queue = models.packageQueue();
  // A dead client may still tidy up here, where no disk hears of it; it must not do so under the next one.
  const settled = async () => {
    const end = Date.now() + 5000;
    while (Date.now() < end && (queue.isRunning() || (!isKilled() && queue.runningTaskInfo().length))) {
      await new Promise((resolve) => setTimeout(resolve, 2));
    }
  };
  /** Every file below a folder, without the marks that keep them out of a gallery. */
  const filesIn = async (folder: string): Promise<string[]> => {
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

/** What the list of a version does before somebody can choose in it. */
const list = async (client: Client, versionId: string, docType: 0 | 1) => {
  const baseUrl = client.managerOf(docType).baseUrl;
  const files = await client.BimFileChooserPageUtil.downloadModelAndBlueprint(2001, versionId, docType);
  await new client.OfflineProjectDataStore().setModelList(2001, versionId, files, baseUrl);
  return files;
};

beforeAll(async () => {
  Object.assign(globalThis, { location: { origin: 'http://client' } });
  const worker = { register: async () => ({}), ready: Promise.resolve({}), controller: {} };
  Object.defineProperty(navigator, 'serviceWorker', { value: worker, configurable: true });
  server = await startServerForClient();
});
afterAll(() => server.close());
beforeEach(async () => {
  await emptyBrowserStorage();
  await server.reset();
  await server.fail('/lib/bimlib/index.html', { status: 200, body: 'the page', always: true });
  token = await server.login('zhanggong');
});

test('a package that is broken off at any step is whole after the restart, and nothing else fills the device', async () => {
  const fetchDrawing = async (client: Client) => {
    const files = await list(client, '601', 0);
    await new client.BlueprintPackageDownloader().downloadMultiItems(files, '601');
    await client.settled();
  };
  await killAtEachStep(
    () => fetchDrawing(start()),
    async () => {
      const client = start();
      await client.openModels();
      await client.settled();
      const manager = new client.BlueprintManagerBase();
      // Whatever was not queued yet is chosen once more.
      if (!(await manager.findPackage('6011', '601'))) await fetchDrawing(client);
      const { url = '' } = (await manager.findPackage('6011', '601')) ?? {};
      expect(await client.read(url)).toBe('"the page"');
      const manifest = JSON.parse(await client.read(url.replace('index.html', 'manifest.json')));
      expect(manifest).toMatchObject({ kind: 'drawing', files: [{ url: 'drawing.svg' }] });
      expect(await client.read(url.replace('index.html', 'drawing.svg'))).toMatch(/^<svg.*<\/svg>\s*$/s);
      expect(await client.filesIn(client.folders.temp)).toEqual([]);
      expect(await client.filesIn(`${client.rootPath}/bimcache`)).toHaveLength(4);

      await manager.deleteModel({ fileId: '6011' }, '601');
      expect(await client.filesIn(`${client.rootPath}/bimcache`)).toEqual([]);
      await emptyBrowserStorage();
    },
  );
}, 120_000);
