/*
 * Checks whether models and drawings are opened from the device or the server, and what their
 * titles say about outdated revisions. The table of model cases replaces the package lookup with a
 * prepared result and reduces each outcome to one line of text. The drawing test then restores the
 * real lookup and stores a package itself, so it has to run after the table; both rely on the
 * login and project set up first.
 */
import { clientAndServer } from '#/transport/testing/localServer';
import type { PreviewType } from '../previewTypes';

interface Package {
  url: string;
  versionIndex: number;
  listedIndex: number;
  fileName: string;
}

/**
 * What the replaced lookup yields in the current case: a package, an error to throw, or undefined
 * for no download.
 */
let kept: Package | Error | undefined;

/**
 * Modules are required when this function runs. The tests take everything from the resulting
 * client, so that the spy and the loaders share the same classes.
 */
const load = () => ({
  ...(require('#/core/constants') as typeof import('#/core/constants')),
  ...(require('#/core/session') as typeof import('#/core/session')),
  ...(require('#/services/session/login') as typeof import('#/services/session/login')),
  ...(require('#/services/tenant') as typeof import('#/services/tenant')),
  ...(require('#/platform/storage/files') as typeof import('#/platform/storage/files')),
  ...(require('#/offline/dataFolders') as typeof import('#/offline/dataFolders')),
  ...(require('#/offline/models') as typeof import('#/offline/models')),
  ...(require('./loadedFile') as typeof import('./loadedFile')),
  ...(require('./models') as typeof import('./models')),
});

const { server, client } = clientAndServer(load);

beforeAll(async () => {
  jest.spyOn(client.ModelManagerBase.prototype, 'findPackage').mockImplementation(async () => {
    if (kept instanceof Error) throw kept;
    return kept;
  });
  await client.openSession('zhanggong', await server.login('zhanggong'));
  await client.changeTenantAndProject('101', '2001', true);
});

/**
 * The list names revision 2 in each case, so whole(1) is outdated and whole(2) is current.
 */
const whole = (versionIndex: number): Package => ({
  url: 'http://127.0.0.1/p',
  versionIndex,
  listedIndex: 2,
  fileName: '1号楼.rvt',
});
/**
 * The package holds the requested revision 2, but with listedIndex 3 the title still has to mark
 * it as the second.
 */
const listedAs = (listedIndex: number): Package => ({ ...whole(2), listedIndex });
/**
 * This text must not reach the user: without a network, the expected message is the loader's own.
 */
const unserved = new Error('The port is taken');

test.each<[what: string, type: PreviewType, kept: typeof kept, online: boolean, shown: string]>([
  ['a downloaded package is shown even with a network', 'model', whole(2), true, 'package 2, 1号楼.rvt'],
  ['the title of an older package names its version', 'model', whole(1), true, 'package 1, 1号楼.rvt（第1版）'],
  ['a model opened from a record is the newest one', 'relevant_model', whole(1), true, 'server 2, 1号楼.rvt'],
  [
    'a model opened in an older revision, for example while the next one is converted, is shown from the device',
    'relevant_model',
    listedAs(3),
    true,
    'package 2, 1号楼.rvt（第2版）',
  ],
  ['without a network, an older package is shown', 'relevant_model', whole(1), false, 'package 1, 1号楼.rvt（第1版）'],
  ['without a package, the model is loaded from the server', 'model', undefined, true, 'server 2, 1号楼.rvt'],
  [
    'if the package cannot be served, the model is loaded from the server',
    'model',
    unserved,
    true,
    'server 2, 1号楼.rvt',
  ],
  ['without a network and a package, the page says so', 'model', undefined, false, '离线模型未下载'],
  [
    'without a network, a package that cannot be served shows an error',
    'model',
    unserved,
    false,
    '本地服务启动失败，请退出重试！',
  ],
])('%s', async (_what, type, found, online, shown) => {
  kept = found;
  // True stands for a reachable network here, as in the online column.
  client.storage.setOfflineState(online);
  // Success and failure both become text, so one comparison covers them. Package 1 with list
  // revision 2 reads "package 1, 1号楼.rvt（第1版）".
  const seen = await client.loadModel({ type, containerId: '501', fileId: 'F1', versionIndex: 2 }).then(
    (file) => `${file?.isLocal ? 'package' : 'server'} ${file?.revision}, ${client.titleOf(file?.fileMeta ?? {})}`,
    (error: Error) => error.message,
  );
  expect(seen).toBe(shown);
});

test('without a network, the title of an outdated drawing names its version even if no version was requested', async () => {
  // Removes the spy on findPackage, so that the lookup reads the row and folder stored below.
  jest.restoreAllMocks();
  Object.assign(globalThis, { location: { origin: 'http://client' } });
  // Stands in for the browser's service worker, with ready already resolved and a controller
  // present.
  const worker = { register: async () => ({}), ready: Promise.resolve({}), controller: {} };
  Object.defineProperty(navigator, 'serviceWorker', { value: worker, configurable: true });
  const manager = client.managerOf(client.DOCTYPE_DRAWING);
  const name = '一层平面图.dwg';
  await client.writeFile(`${client.rootPath}/bimcache/a/index.html`, '');
  // The key joins file, version and revision: 6011, 601 and 1. The value is the folder, below the
  // root path, that holds the index page written above.
  const row = { key: '6011_601_1', value: '/bimcache/a', versionId: '601', fileId: '6011', versionIndex: '1' };
  await manager.save({ ...row, done: 'true', size: '1', updateTime: '1', name });
  // The device knows from the list of the version that there is a newer revision.
  const files = [{ fileId: '6011', name, versionIndex: 2 }];
  // The stored revision is 1 and the listed one 2, which is enough to mark the title although the
  // request below names no revision.
  await new client.OfflineProjectDataStore().setModelList('2001', '601', files, manager.baseUrl);
  client.storage.setOfflineState(false);
  const shown = await client.loadDrawing({ type: 'relevant_drawing', containerId: '601', fileId: '6011' });
  expect(client.titleOf(shown?.fileMeta ?? {})).toBe(`${name}（第1版）`);
  // The newest revision is still being converted, so lists open the one before.
  const listed = [{ fileId: '6011', name, versionIndex: 1, newestIndex: 2 }];
  // Now the listed revision equals the stored one, 1, so only newestIndex 2 reveals that the
  // drawing is outdated.
  await new client.OfflineProjectDataStore().setModelList('2001', '601', listed, manager.baseUrl);
  const opened = await client.loadDrawing({ type: 'drawing', containerId: '601', fileId: '6011', versionIndex: 1 });
  expect(client.titleOf(opened?.fileMeta ?? {})).toBe(`${name}（第1版）`);
});
