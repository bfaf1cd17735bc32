/*
 * Checks the loading and opening of web packages against real HTTP servers, with files really
 * unpacked on the client's storage. The first tests use the shared test server and count its
 * requests to tell a download from a mere check. The last group runs its own small server, whose
 * content it can change between loads, to play through new and broken releases. Within a test the
 * steps build on each other, because each one starts with the package that the previous one left.
 */
import { createServer } from 'node:http';
import type { AddressInfo } from 'node:net';
import { strToU8, zipSync } from 'fflate';
import { clientAndServer } from '#/transport/testing/localServer';

/**
 * The modules are required when this function is called, and not when the test file is imported.
 * The `typeof import` parts only supply types.
 */
const load = () => ({
  ...(require('#/core/session') as typeof import('#/core/session')),
  ...(require('#/platform/storage/files') as typeof import('#/platform/storage/files')),
  ...(require('./loadPackage') as typeof import('./loadPackage')),
  ...(require('./onOfflinePress') as typeof import('./onOfflinePress')),
  ...(require('../store/LocalStaticServer') as typeof import('../store/LocalStaticServer')),
});

const { server, client } = clientAndServer(load);

beforeAll(async () => {
  client.storage.saveLoginToken(await server.login('zhanggong'), '9001');
  client.storage.saveLastTenant('101');
  client.storage.saveProject(2001, '');
});

const handbook = { packageName: 'demo', versionFile: 'version.json' };
/**
 * The version comes from the server's `version.json`, so this path has to change together with it.
 */
const address = '/app-md/download/demo_1.0.3.zip';

/** The number of requests for the tag and of downloads, which the server does not distinguish. */
const requests = async () => (await server.requests()).filter(({ path }) => path === address).length;

test('a web package is downloaded if it is missing, changed or damaged, and opens without the server', async () => {
  const open = async (force?: boolean) => {
    const before = await requests();
    const folder = await client.loadPackage(handbook, force);
    const page = await client.readFile(`${folder}/index.html`);
    // A check alone is one request, a check with a download is two.
    return { folder, isWhole: page.includes('现场安全手册'), isNew: (await requests()) - before > 1 };
  };
  const [first, twin] = await Promise.all([open(), open()]);
  expect(twin.folder).toBe(first.folder);
  // Two loads at once share one check and one download. Separate ones would make four requests.
  expect(await requests()).toBe(2);
  expect(await open()).toMatchObject({ isWhole: true, isNew: false });
  // All projects share the package.
  client.storage.saveProject(2002, '');
  expect(await open()).toMatchObject({ isWhole: true, isNew: false });
  client.storage.saveProject(2001, '');
  expect(await open(true)).toMatchObject({ isWhole: true, isNew: true });

  // With one file less, the count no longer matches the note, so the package counts as missing
  // although its tag is unchanged.
  await client.unlink(`${first.folder}/data/rules.json`);
  expect(await open()).toMatchObject({ isWhole: true, isNew: true });
  expect(await client.exists(`${first.folder}/data/rules.json`)).toBe(true);

  await server.fail('/app-md/download/version.json', { always: true });
  await server.loseReply(address, { always: true });
  // No tag arrives, so the copy on the device is accepted as it is.
  expect(await open()).toMatchObject({ isWhole: true });
  await expect(client.loadPackage(handbook, true)).rejects.toThrow();
  // The failed forced download has not harmed the copy.
  expect(await open()).toMatchObject({ isWhole: true });
});

test('a package that does not exist on the server gives an error', async () => {
  // Nothing is unpacked under this name, so there is no earlier version to fall back on and the
  // error reaches the caller.
  await expect(client.loadPackage({ packageName: 'none' })).rejects.toThrow('下载失败, statusCode: 404');
});

test('a module whose package arrives after the end of the login does not open above the login page', async () => {
  const { storage } = client;
  jest.spyOn(client.LocalStaticServer, 'startServer').mockResolvedValue('http://localhost');
  const opened = jest.spyOn(storage, 'pushNext').mockReturnValue();
  const offlineH5 = { enable: true, localUrl: 'index.html', type: 'ModulePage', h5package: handbook };
  const module = { id: 1, code: 'demo', name: '安全手册', extData: { offlineH5 } };
  const press = () => client.onOfflinePress({ moduleCode: 'demo' }, undefined, undefined, {}, module);
  // Shows that the page does open during a login. It must be awaited, because a second press is
  // ignored while the first is still running.
  await press();
  expect(opened).toHaveBeenCalledTimes(1);
  // The press notes the present user before its first wait, so the logout in the next line comes
  // after that.
  const opening = press();
  storage.logout();
  await opening;
  expect(opened).toHaveBeenCalledTimes(1);
});

describe('a new release of a module', () => {
  // The content by path. A path that is not in the map gives a 404.
  const released = new Map<string, string | Uint8Array>();
  const host = createServer(({ url = '' }, response) => {
    const content = released.get(url.split('?')[0] ?? '');
    // The tag is only the length, so a mended release is noticed only if its archive has another
    // length.
    response.writeHead(content ? 200 : 404, { ETag: String(content?.length) }).end(content);
  });
  // Port 0 lets the system choose a free one. `void` is needed because Jest rejects a hook that
  // both takes `done` and returns a value.
  beforeAll((done) => void host.listen(0, done));
  afterAll((done) => {
    // `close` alone would wait for connections that are kept alive.
    host.closeAllConnections();
    host.close(done);
  });

  const release = (version: string, text = version) => {
    released.set('/version.json', JSON.stringify({ version }));
    released.set(`/rules_${version}.zip`, zipSync({ 'index.html': strToU8(text) }));
  };
  const open = async () => {
    const baseUrl = `http://localhost:${(host.address() as AddressInfo).port}`;
    const folder = await client.loadPackage({ packageName: 'rules', versionFile: 'version.json', baseUrl });
    return { folder, text: await client.readFile(`${folder}/index.html`) };
  };

  test('is used when it is complete on the device, and leaves nothing of the old version', async () => {
    release('1');
    const { folder, text } = await open();
    expect(text).toBe('1');
    release('1', 'mended');
    // The version is the same but the tag is not, so the content is replaced in the same folder.
    expect(await open()).toEqual({ folder, text: 'mended' });

    release('2');
    const archive = released.get('/rules_2.zip') ?? '';
    // The download itself succeeds here, but the content is not an archive and cannot be unpacked.
    released.set('/rules_2.zip', 'the line is cut');
    expect(await open()).toEqual({ folder, text: 'mended' });
    released.delete('/rules_2.zip');
    expect(await open()).toEqual({ folder, text: 'mended' });

    released.set('/rules_2.zip', archive);
    expect((await open()).text).toBe('2');
    // Only the completed switch to version 2 deletes the folder of version 1.
    expect(await client.exists(`${folder}/index.html`)).toBe(false);
  });
});
