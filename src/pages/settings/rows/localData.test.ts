import { startServerForClient } from '#/services/testing/localServer';

const load = () => ({
  ...(require('#/core/session') as typeof import('#/core/session')),
  ...(require('#/offline/fileStore') as typeof import('#/offline/fileStore')),
  ...(require('./localData') as typeof import('./localData')),
});

let server: Awaited<ReturnType<typeof startServerForClient>>;
let client: ReturnType<typeof load>;

beforeAll(async () => {
  server = await startServerForClient();
  client = load();
  client.storage.saveLoginToken(await server.login('zhanggong'), '9001');
  client.storage.saveLastTenant('101');
  client.storage.saveProject(2001, '');
});
afterAll(() => server.close());

test('clearing what is stored leaves the forms that the server does not have yet', async () => {
  const { OfflineData, OfflineDataTypes, OfflineBasicData, OfflineFormData } = client;
  expect(await client.countUnsentForms()).toBe(0);
  const states = ['formPending', 'failed', 'finished', 'running'].map((code) => ({ taskItemState: { code } }));
  await new OfflineData(OfflineDataTypes.taskQuene).saveData('formDataTask', states);
  await OfflineFormData().saveData('photo', 'picture of a crack');
  await OfflineBasicData().saveData('/replies', 'x'.repeat(1_300_000));
  expect(await client.localDataSize()).toBe('1.23M');

  await client.clearLocalData();
  expect(await client.localDataSize()).toBe('');
  expect(await client.countUnsentForms()).toBe(3);
  expect(await OfflineFormData().loadData('photo', null)).toBe('picture of a crack');
});
