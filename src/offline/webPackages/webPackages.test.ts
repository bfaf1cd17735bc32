/*
 * Runs the package loader against a local test server and counts the requests for one archive to
 * tell a download from a mere check. The steps of the first test build on each other: each needs
 * the folder, file count and tag that the steps before it left on the device.
 */
import { clientAndServer } from '#/services/testing/localServer';

const load = () => ({
  ...(require('#/core/session') as typeof import('#/core/session')),
  ...(require('#/platform/storage/files') as typeof import('#/platform/storage/files')),
  ...(require('../mode') as typeof import('../mode')),
  ...(require('./loadPackage') as typeof import('./loadPackage')),
});

const { server, client } = clientAndServer(load);

beforeAll(async () => {
  client.storage.saveLoginToken(await server.login('zhanggong'), '9001');
  client.storage.saveLastTenant('101');
  client.storage.saveProject(2001, '');
});

const handbook = { packageName: 'demo', versionFile: 'version.json' };
const address = '/app-md/download/demo_1.0.3.zip';

/** Questions for the tag and downloads; the server tells them as one. */
const requests = async () => (await server.requests()).filter(({ path }) => path === address).length;

test('a web package is fetched when it is missing, changed or damaged, and opens without the server', async () => {
  const open = async (force?: boolean) => {
    const before = await requests();
    const folder = await client.loadPackage(handbook, force);
    const page = await client.readFile(`${folder}/index.html`);
    // Opening asks for the tag once, and a download adds a second request. A difference of 1
    // therefore means that the stored folder was used. `isWhole` looks at the start page only.
    return { folder, isWhole: page.includes('现场安全手册'), isNew: (await requests()) - before > 1 };
  };
  const [first, twin] = await Promise.all([open(), open()]);
  expect(twin.folder).toBe(first.folder);
  // Both calls together cost one question for the tag and one download, not two of each.
  expect(await requests()).toBe(2);
  expect(await open()).toMatchObject({ isWhole: true, isNew: false });
  // All projects share it.
  client.storage.saveProject(2002, '');
  expect(await open()).toMatchObject({ isWhole: true, isNew: false });
  client.storage.saveProject(2001, '');
  expect(await open(true)).toMatchObject({ isWhole: true, isNew: true });

  // One file fewer no longer matches the noted count, so the package is fetched although its tag
  // is unchanged.
  await client.unlink(`${first.folder}/data/rules.json`);
  expect(await open()).toMatchObject({ isWhole: true, isNew: true });
  expect(await client.exists(`${first.folder}/data/rules.json`)).toBe(true);

  client.LocalDataCache.setData('demo_1.0.3', '"older"');
  expect(await open()).toMatchObject({ isWhole: true, isNew: true });

  await server.fail('/app-md/download/version.json', { always: true });
  await server.loseReply(address, { always: true });
  expect(await open()).toMatchObject({ isWhole: true });
  // Only the forced call fails. The next line shows that its failure leaves the stored package
  // usable.
  await expect(client.loadPackage(handbook, true)).rejects.toThrow();
  expect(await open()).toMatchObject({ isWhole: true });
});

test('a package that the server does not have says so', async () => {
  // There is no folder to fall back on, so the download's own error reaches the caller.
  await expect(client.loadPackage({ packageName: 'none' })).rejects.toThrow('下载失败, statusCode: 404');
});
