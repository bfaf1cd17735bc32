/*
 * Runs `cacheProject` against a local server and checks what can be used afterwards without a
 * network. Before each test the server and the client's storage are reset, and one user enters
 * project 2001 of tenant 101, so a test that needs another user or other settings changes them
 * itself. Tests about interruptions delay a reply, wait until the server has seen the request, and
 * then change project, user or downloads while the run is still going on.
 */
import { clientAndServer } from '#/transport/testing/localServer';

/**
 * The modules are required when this function is called, not when the test file is loaded.
 * `connectivity` stays a module object instead of being spread, because a test replaces its
 * `isConnected` with a spy, which would not work on a copied function.
 */
const load = () => ({
  ...(require('#/core/session') as typeof import('#/core/session')),
  ...(require('#/core/tenantConfig') as typeof import('#/core/tenantConfig')),
  ...(require('#/services/quality/api') as typeof import('#/services/quality/api')),
  ...(require('#/services/safety') as typeof import('#/services/safety')),
  ...(require('#/services/session/login') as typeof import('#/services/session/login')),
  ...(require('#/services/tenant') as typeof import('#/services/tenant')),
  connectivity: require('#/transport/network/connectivity') as typeof import('#/transport/network/connectivity'),
  ...(require('#/transport/request') as typeof import('#/transport/request')),
  ...(require('#/transport/responseCache') as typeof import('#/transport/responseCache')),
  ...(require('../storedReplies') as typeof import('../storedReplies')),
  ...(require('../bills') as typeof import('../bills')),
  ...(require('../clearCache') as typeof import('../clearCache')),
  ...(require('../dataFolders') as typeof import('../dataFolders')),
  ...(require('../fixedPoints') as typeof import('../fixedPoints')),
  ...(require('../projectState') as typeof import('../projectState')),
  ...(require('../models') as typeof import('../models')),
  ...(require('../projectQueues') as typeof import('../projectQueues')),
  ...(require('./index') as typeof import('./index')),
});

const { server, client } = clientAndServer(load);

beforeEach(async () => {
  await server.reset();
  client.storage.resetStorageData();
  await client.openSession('zhanggong', await server.login('zhanggong'));
  await client.changeTenantAndProject('101', '2001', true);
});

/**
 * All rights, so that `readsForBills` adds every group. Tests switch off single ones by spreading
 * this object.
 */
const everything = {
  quality: true,
  safety: true,
  measurement: true,
  inspectionForms: true,
  fixedPoints: true,
  patrols: true,
};
const drawings = '/construct-model/drawing';
/**
 * `keepFloorMappings` asks for this path only if a latest version of the models is known, so
 * finding it also shows that the version id was there in time.
 */
const floors = '/construct-model/model/2001/models/versions/501/integrations/floorMappings?buildingId=11';

test('downloaded data belong to the project where the download was started', async () => {
  const { storage, isProjectCached } = client;
  // None of these calls names a project for its own lookup of the place, so the same function
  // gives different answers after `saveProject`.
  const has = async () => [
    isProjectCached(),
    (await new client.OfflineProjectDataStore().getModelVersions('2001', drawings)) !== null,
    await client.OfflineBasicData().has(floors),
  ];
  const lists = `${drawings}/2001/docs/versions`;
  // Only the list of drawings is held back. Models come first in `cacheProject`, so the project
  // changes between the two, when part of the data is already stored.
  await server.delay(`${drawings}/:projectId/docs/versions`, 300);
  const run = client.cacheProject(everything);
  const isAsked = async () => (await server.requests()).some(({ path }) => path === lists);
  // Asks every 20 ms until the request has arrived. The delay of 300 ms leaves time to switch
  // projects before the reply.
  while (!(await isAsked())) await new Promise((resolve) => setTimeout(resolve, 20));
  storage.saveProject('2002', '滨江花园二期');
  expect(await run).toEqual([]);
  expect(await has()).toEqual([false, false, false]);
  storage.saveProject('2001', '滨江花园一期');
  expect(await has()).toEqual([true, true, true]);
  // Readings are judged by this standard.
  expect(await client.OfflineBasicData().has('/measurement/measurementDict/items/701')).toBe(true);
}, 60_000);

test('to-dos are downloaded for the project where the download was started, even if the user leaves at once', async () => {
  // Not awaited: `cacheProject` has run up to its first `await` when the next line changes the
  // project, so it must have taken the project by then.
  const run = client.cacheProject(everything);
  client.storage.saveProject('2002', '滨江花园二期');
  await run;
  const asked = (await server.requests()).filter(({ path }) => path.includes('queryCurrentOffLines'));
  // The project id ends the path. Comparing the whole list also shows that there was exactly one
  // such request.
  expect(asked.map(({ path }) => path.split('/').at(-1))).toEqual(['2001']);
}, 60_000);

test('data that arrive while the first project after a login is being entered are stored for this project', async () => {
  const { storage, userFolder } = client;
  storage.resetStorageData();
  await client.openSession('zhanggong', await server.login('zhanggong'));
  // Taken with explicit ids before the project is entered. Afterwards `userFolder()` without
  // arguments must lead to the same folder, or data stored in between would be lost to the
  // project.
  const folder = userFolder('2001', '101');
  await client.changeTenantAndProject('101', '2001', true);
  expect(userFolder()).toBe(folder);
});

// The state is `false` for offline and `true` for online. Both changes are wrapped in functions,
// because they may only happen after the download.
test.each([
  ['the network is lost', () => jest.spyOn(client.connectivity, 'isConnected').mockReturnValue(false)],
  ['the whole client is offline', () => client.storage.setOfflineState(false)],
])(
  'when %s, a downloaded project can be entered from another one, even if everything else is forgotten',
  async (_, leave) => {
    const { storage } = client;
    Object.assign(client.requestSlots, client.offlineAnswers);
    await client.cacheProject(everything);
    const documents = 'Tellan_Document_For_Mobile';
    // Requested once while online, so that the same request can be answered later without a
    // network.
    await client.getModuleAuthTargets('2001', documents);
    await client.changeTenantAndProject('101', '2002');
    await client.reloadAuthorities('2002');
    // Without this check, the menus found at the end could simply be those held since the start.
    expect(client.hasMenus('2001')).toBe(false);
    const membership = client.findUserTenant('101');
    if (!membership) throw new Error('no membership');
    await client.clearCacheAll();
    leave();
    await client.enterProject({ id: '2001', name: '滨江花园一期' }, membership);
    expect([storage.loadProject(), client.hasMenus('2001')]).toEqual(['2001', true]);
    expect(Object.keys(storage.loadAuthority('availableModules')?.items[0] ?? {}).length).toBeGreaterThan(10);
    // Its downloaded documents also open.
    await client.getModuleAuthTargets('2001', documents);
    expect(storage.loadAuthority('Tellan_Document')?.items).toContain('BrowseAll');
    // Later tests need the network again, so both ways of leaving it are undone.
    storage.setOfflineState(true);
    jest.restoreAllMocks();
  },
  60_000,
);

test("the tenant's own list of places is downloaded if its forms need one", async () => {
  const { storage, TenantCustomConfig } = client;
  // `readsForBills` adds the list of places only if `siteExt.enable` is set.
  storage.customConfig = { qualityConfig: { form: { siteExt: { enable: true, require: true } } } };
  TenantCustomConfig.saveCustomConfig();
  expect(await client.cacheProject(everything)).toEqual([]);
  expect(await client.OfflineBasicData().has('/quality/qualityInspectionOtherBuilding')).toBe(true);
}, 60_000);

test('tenants with web forms can use their own catalogues offline, for every type of building', async () => {
  const { storage, TenantCustomConfig, getCheckPoints, getSafetyType } = client;
  Object.assign(client.requestSlots, client.offlineAnswers);
  storage.customConfig = { qualityConfig: { form: { isH5: true } } };
  TenantCustomConfig.saveCustomConfig();
  storage.setOfflineState(false);
  // Shows that nothing answers this request before the download, so the later success must come
  // from it.
  await expect(getSafetyType()).rejects.toThrow('加载失败');
  storage.setOfflineState(true);
  expect(await client.cacheProject(everything)).toEqual([]);
  await client.clearCacheAll();
  storage.setOfflineState(false);
  // The download names no building type, yet a request for type 5 has to find its answer there.
  const checks = await getCheckPoints('2001', 'inspection', { businessTypeId: 5 });
  const hazards = await getSafetyType();
  storage.setOfflineState(true);
  expect([checks?.data, hazards?.data].map((list) => Boolean(list?.length))).toEqual([true, true]);
}, 60_000);

test('data that the user may not read do not count as missing', async () => {
  // `runAll` reports each item that is not finished, so a refusal with 403 must not leave its item
  // in the failed state.
  await server.fail('/measurement/:projectId/measurementDict/deptTypes', { status: 403, always: true });
  expect(await client.cacheProject(everything)).toEqual([]);
}, 60_000);

/**
 * Replaces the session of `beforeEach` by that of another user. One test calls this in the middle
 * of a download.
 */
const asForeman = async () => {
  Object.assign(client.requestSlots, client.offlineAnswers);
  client.answerFromBills();
  await client.openSession('ligong', await server.login('ligong'));
  await client.changeTenantAndProject('101', '2001', true);
};

test('the open bills of the user are downloaded without being marked as opened', async () => {
  await asForeman();
  // A second user asks the server directly, so counting the opened bills does not pass through the
  // client under test.
  const inspector = await server.as('zhangjian');
  const opened = async () => {
    const { content } = (await inspector('/quality/2001/qualityInventory/all?size=100')).json<{ content: object[] }>();
    return content.filter((bill) => 'responsibleUserFirstBrowseTime' in bill).length;
  };
  const before = await opened();
  await client.cacheProject({ ...everything, measurement: false });
  expect(await opened()).toBe(before);
  const { taskItems } = await client.TaskManager.taskDataTaskQueue();
  // An empty queue would also fail here, because its set of states would be empty.
  expect(new Set(taskItems.map(({ taskItemState }) => taskItemState.name))).toEqual(new Set(['已下载']));
  const visits = await (await client.FixPointOfflineStore.open('2001')).queryList();
  expect(visits.content.map(({ name }) => name)).toContain('一级配电箱');
}, 60_000);

test('the loading sign stays if to-dos have changed since the last download', async () => {
  await asForeman();
  const { Toast } = require('#/widgets/overlay/Toast') as typeof import('#/widgets/overlay/Toast');
  await client.cacheProject(everything);
  const { taskItems } = await client.TaskManager.taskDataTaskQueue();
  // Makes the stored to-dos look older than those of the server, so that the second run has to
  // deal with changes.
  for (const todo of taskItems) todo.updateTime = 1;
  // Placed after the first run, so that only calls of the second one count.
  const other = jest.spyOn(Toast, 'aside');
  await client.cacheProject(everything);
  expect(other).not.toHaveBeenCalled();
}, 60_000);

test.each([403, 404])(
  'a to-do whose record the server refuses (%s) does not prevent the offline mode',
  async (status) => {
    await asForeman();
    client.answerFromBills();
    const refusal = { status, body: { message: '单据不存在' }, always: true };
    // Both the list and the single record are refused, so neither way leads to the bill.
    // `downloadTodos` throws if a to-do still counts as not downloaded, which would put its name
    // into the result.
    for (const list of ['all', ':id/detail']) await server.fail(`/safety/:projectId/safetyInventory/${list}`, refusal);
    expect(await client.cacheProject(everything)).toEqual([]);
    expect(client.isProjectCached()).toBe(true);
  },
  60_000,
);

// The rows concern the two conditions that `cacheProject` checks at its end: that the data were
// not cleared, and that the user is still the same.
test.each<[what: string, path: string, change: () => Promise<unknown>]>([
  ['is cleared', '/pmbasic/projects/2001/segments', () => client.clearDownloads()],
  ['gets another user', '/pmbasic/projects/available', () => asForeman()],
])(
  'a project that %s while it is being cached does not count as cached',
  async (_, path, change) => {
    await server.delay(path, 300);
    const run = client.cacheProject(everything);
    const isAsked = async () => (await server.requests()).some((request) => request.path === path);
    while (!(await isAsked())) await new Promise((resolve) => setTimeout(resolve, 20));
    await change();
    // The project is marked as cached in the last step, so the result is known only when the run
    // has ended.
    await run;
    expect(client.isProjectCached()).toBe(false);
  },
  60_000,
);
