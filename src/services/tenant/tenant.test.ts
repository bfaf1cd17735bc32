/*
 * Runs the tenant services against a local test server and checks what the session contains after
 * a user enters, switches, fails or goes offline. The server and the session's data are reset
 * before each test, which gives place() a known start. Many tests make the server fail or delay a
 * reply, start a switch and compare place() with the state before or with the expected one. Others
 * read the stored menus, rights and organisations directly. Tests of late replies start the slow
 * work without awaiting it, act meanwhile, and await it before the final check.
 */
import { clientAndServer } from '#/transport/testing/localServer';

const load = () => ({
  ...(require('#/core/session') as typeof import('#/core/session')),
  ...(require('../session/login') as typeof import('../session/login')),
  ...(require('#/transport/network/connection') as typeof import('#/transport/network/connection')),
  ...(require('#/transport/request') as typeof import('#/transport/request')),
  ...(require('.') as typeof import('.')),
  ...(require('./portals') as typeof import('./portals')),
});

const { server, client } = clientAndServer(load);

const login = (username: string) => client.loginUser(username, 'demo1234');
/**
 * Resolves with the flag that loadAuthorities passes to its callback. The user must stay logged in
 * until then: after a logout or a change of user there is no callback, and the promise would stay
 * pending.
 */
const loadRights = (projectId: string) => new Promise<boolean>((resolve) => client.loadAuthorities(projectId, resolve));
const quality = 'Tellan_Integration_Quality_Manage_For_Mobile';

/** Each test begins in project 2001 of tenant 101. */
beforeEach(async () => {
  await server.reset();
  client.storage.resetStorageData();
  await login('wangwu');
  // A session that has just been reset may not have passed the choice of a project yet, and
  // without `force` the switch would then be rejected.
  await client.changeTenantAndProject('101', '2001', true);
});

/**
 * A snapshot of where the client is. The menu name is read through the current project, so it is
 * undefined if that project has no stored menus.
 */
const place = () => {
  const { storage } = client;
  return {
    tenant: storage.getTenantId(),
    member: storage.getMemberId(),
    tenantName: storage.getTenantName(),
    project: storage.loadProject(),
    projectName: storage.loadCurrentProjectName(),
    portal: storage.loadPortalType(),
    menu: client.getMenuInfoById('110').name,
    settings: storage.customConfig,
  };
};

test('entering a project loads its menus, modules and organisations', async () => {
  const { storage, getMenuInfoById } = client;
  expect(place()).toMatchObject({
    tenant: '101',
    member: '61',
    project: '2001',
    projectName: '滨江花园一期',
    portal: 'PROJECT',
    menu: '首页',
  });
  expect(getMenuInfoById('121')).toMatchObject({ name: '质量检查', moduleCode: quality });
  // Each load of the menus sets `loaded` to false, because the rights on a module are requested
  // only when it is opened.
  expect(storage.loadAuthority('availableModules')?.items[0]?.[quality]).toMatchObject({ loaded: false });
});

test.each([
  ['zhanggong', [true, true, true]],
  // An outside user gets no information about the levels of a tenant with an enterprise portal.
  ['ligong', [undefined, undefined, undefined]],
])('the organisations in which %s may work', async (username, selectable) => {
  await login(username);
  // No tenant is passed, so the rights are loaded for the session's tenant, and the organisations
  // are stored under its id.
  await loadRights('2001');
  expect(client.storage.orgData?.['101']?.map((one) => one.selectable)).toEqual(selectable);
});

test('the tabs of a portal stay the same in another project, but not at another level', async () => {
  const { storage, enterProject, findUserTenant, makeOrganisationCurrent } = client;
  const membership = findUserTenant('101');
  if (!membership) throw new Error('no membership');
  const branchAfter = async (id: string) => {
    await enterProject({ id, name: id }, membership);
    return storage.loadLocalConfig('101')?.menuIndex;
  };
  // The stored place and the next one are both projects, so menuBranch keeps index 1.
  makeOrganisationCurrent({ id: '2001', type: 'PROJECT', name: '滨江花园一期', menuIndex: 1 });
  expect(await branchAfter('2002')).toBe(1);
  // Now the stored place is a company. For a project, menuBranch returns undefined, so index 2 is
  // not carried over to a menu where it could select other tabs.
  makeOrganisationCurrent({ id: '1', type: 'COMPANY', name: '示例建设集团', menuIndex: 2 });
  expect(await branchAfter('2001')).toBeUndefined();
});

test('after entering a tenant, the user can work at once in all permitted organisations', async () => {
  const { storage, enterTenant, enterProject, findUserTenant } = client;
  storage.resetStorageData();
  await login('zhanggong');
  const membership = findUserTenant('101');
  if (!membership) throw new Error('no membership');
  // The tenant has no newer home page, so this only remembers the membership and opens the choice
  // of projects. The tenant becomes current in enterProject.
  await enterTenant(membership);
  await enterProject({ id: '2001', name: '滨江花园一期' }, membership);
  expect(storage.orgData?.['101']?.map((one) => one.selectable)).toEqual([true, true, true]);
  // enterTenant has left the membership of the first user here. It is removed before another user
  // logs in.
  storage.tempTenantInfo = null;
  await login('wangwu');
  await client.changeTenantAndProject('102', '2101', true);
  expect(storage.orgData?.['102']?.every((one) => one.selectable)).toBe(true);
});

test('a switch to another tenant also changes the member and the project', async () => {
  expect(await client.changeTenantAndProject('102', '2101')).toBe(true);
  // The member id belongs to the membership and not to the user: the same user is 61 in tenant 101
  // and 62 in tenant 102.
  expect(place()).toMatchObject({ tenant: '102', member: '62', tenantName: '新城建设', project: '2101' });
});

test('a switch to the enterprise level leaves the project in which the user was last', async () => {
  const { storage, changeTenantAndProject } = client;
  // The detour is needed. In tenant 101 itself, a call without a project returns false at once and
  // loads nothing.
  await changeTenantAndProject('102', '2101');
  await changeTenantAndProject('101');
  expect(place()).toMatchObject({ tenant: '101', project: storage.enterprise });
  // The settings of tenant 101 still contained project 2001, which reloadAuthorities keeps. Only
  // updateOrganisation replaces it with the root organisation.
  expect(storage.loadLocalConfig('101')).toMatchObject({ orgId: '1', orgType: 'COMPANY', orgName: '示例建设集团' });
});

test('a switch to a project that the user only visits makes it their own', async () => {
  const { storage, changeTenantAndProject, loadModuleAvailableModules } = client;
  storage.setTempProjectInfo('101', { orgId: '2002', orgType: 'PROJECT', name: '滨江花园二期' });
  // Once the menus of 2002 are stored, only the check for a visit prevents changeTenantAndProject
  // from returning early, as if the user already worked there.
  await loadModuleAvailableModules('2002');
  await changeTenantAndProject('101', '2002');
  // After the visit has ended, the session shows its own project. Without a real switch, that
  // would be 2001 again.
  storage.resetTempProjectInfo();
  expect(place()).toMatchObject({ project: '2002', projectName: '滨江花园二期' });
});

test('during a switch, the current project always belongs to the current tenant', async () => {
  const seen = new Set<string>();
  // Samples the pair whenever the switch waits for something. makePlaceCurrent changes both values
  // without waiting in between, so a mixed pair such as "102 2001" cannot be seen.
  const watch = setInterval(() => seen.add(`${place().tenant} ${place().project}`));
  await client.changeTenantAndProject('102', '2101');
  clearInterval(watch);
  // The interval may not have run since the last step, so the final state is added by hand.
  seen.add(`${place().tenant} ${place().project}`);
  expect([...seen]).toEqual(['101 2001', '102 2101']);
});

test.each<[string, string, [string, string?], () => Promise<unknown>]>([
  ['the user is no member of the tenant', '未找到对应租户', ['103', '2201'], async () => undefined],
  ['the project does not exist', '', ['102', '9999'], async () => undefined],
  [
    'its rights cannot be loaded',
    '获取项目权限失败',
    ['102', '2101'],
    () => server.fail('/admin/depts/queryByDataScopeWithRoot'),
  ],
  [
    'the enterprise level cannot be loaded',
    '获取企业权限失败',
    ['102'],
    () => server.fail('/uaa/auths/availableModules'),
  ],
])('when %s, the client stays where it was', async (_, message, [tenantId, projectId], prepare) => {
  // The cases fail at different depths. An unknown tenant is refused before any rights are
  // requested, while the organisations fail only after the menus of the new project have been
  // requested.
  const before = place();
  await prepare();
  await expect(client.changeTenantAndProject(tenantId, projectId)).rejects.toThrow(message);
  expect(place()).toEqual(before);
});

test('of two projects chosen in a row, the second one is entered, even if the first reply is late', async () => {
  const membership = client.findUserTenant('101');
  if (!membership) throw new Error('no membership');
  await server.delay('/uaa/auths/availableModules', 300);
  // Not awaited, so that the second choice begins while this one is loading. The second raises
  // latestChoice, and the first then ends without making 2001 current.
  const first = client.enterProject({ id: '2001', name: '滨江花园一期' }, membership);
  await client.enterProject({ id: '2002', name: '滨江花园二期' }, membership);
  // The late end of the first choice must be over before the check, or its effect would be missed.
  await first;
  expect(place()).toMatchObject({ project: '2002', projectName: '滨江花园二期', menu: '首页' });
});

test('a switch that fails late does not undo the choice that the user has made meanwhile', async () => {
  const membership = client.findUserTenant('101');
  if (!membership) throw new Error('no membership');
  // The failure comes after a second, when the user has long entered another project.
  await server.fail('/pmbasic/projects/:projectId', { status: 500, delay: 1000 });
  const failing = client.changeTenantAndProject('102', '2101').catch(() => 'failed');
  // Gives the switch time to load the portals, remember the place and request the project. Its
  // choice must begin before that of enterProject, or it would be the later one.
  await new Promise((done) => setTimeout(done, 200));
  await client.enterProject({ id: '2002', name: '滨江花园二期' }, membership);
  // The remembered place is project 2001. Going back to it would undo the user's choice, so
  // switchTo does so only while its own choice is the latest.
  expect([await failing, place()]).toEqual(['failed', expect.objectContaining({ tenant: '101', project: '2002' })]);
});

test.each<[string, (membership: any) => Promise<void>]>([
  ['project', (membership) => client.enterProject({ id: '2002', name: '滨江花园二期' }, membership)],
  ['tenant', (membership) => client.enterTenant(membership)],
])('a %s that loads slowly does not open any more once the user has opened a form', async (_, enter) => {
  const { storage } = client;
  // Only enterTenant asks for the portals. With this reply it would open the newer home page,
  // which is the case that could close a form.
  await server.fail('/app/portals', { status: 200, body: [{ type: 'ALL', platform: 'MOBILEV2' }] });
  storage.screens = { NewPage: () => null };
  const goHome = jest.spyOn(storage, 'gotoHomePage');
  const slow = enter(client.findUserTenant('101'));
  // Opens a page while the request is still on its way. Both functions compare storage.openedPages
  // with its value at their start, and give up if it differs.
  storage.pushNext(null, 'NewPage', {});
  await slow;
  expect([storage.loadProject(), goHome.mock.calls]).toEqual(['2001', []]);
});

test('at the enterprise level, messages cannot open a project', async () => {
  const { storage, changeTenantAndProject } = client;
  // Project 0 stands for no project, and the tenant is current already, so nothing has to change.
  expect(await changeTenantAndProject('101', '0')).toBe(false);
  // Sets only the portal type. That is enough, because changeTenantAndProject decides by it before
  // it loads any rights.
  storage.savePortalType(storage.enterprise);
  expect(await changeTenantAndProject('101')).toBe(false);
  await expect(changeTenantAndProject('101', '2001')).rejects.toThrow('企业级不支持直接打开项目级消息');
  await expect(changeTenantAndProject('102')).rejects.toThrow('非当前租户不支持直接打开消息');
});

test('on the newer home page, messages can open any project and tenant', async () => {
  const { storage, changeTenantAndProject } = client;
  await changeTenantAndProject('102');
  expect([storage.isNewArchitecture(), storage.isEnterprisePortal()]).toEqual([true, true]);
  expect(await changeTenantAndProject('102', '2101')).toBe(true);
  expect(place()).toMatchObject({ tenant: '102', project: '2101', portal: 'PROJECT' });
  await changeTenantAndProject('102');
  expect(await changeTenantAndProject('101', '2001')).toBe(true);
  expect(place()).toMatchObject({ tenant: '101', project: '2001', menu: '首页' });
  // The kind of home page follows the tenant: its portals were loaded before the switch, and
  // makePlaceCurrent stored the result.
  expect(storage.isNewArchitecture()).toBe(false);
});

test('a tenant keeps its home page if its portals cannot be loaded', async () => {
  const { storage, changeTenantAndProject } = client;
  storage.setNewArchitecture(true, '102');
  // The failure leaves `newHome` undefined, which is not the same as false: makePlaceCurrent then
  // leaves the stored flag alone. With false, tenant 102 would lose its newer home page.
  await server.fail('/app/portals');
  await changeTenantAndProject('102', '2101');
  expect(storage.isNewArchitecture()).toBe(true);
});

test('tenants and projects that the user has visited can also be entered without a network', async () => {
  const { storage, enterTenant, enterProject, findUserTenant } = client;
  const [known, other] = [findUserTenant('101'), findUserTenant('102')];
  if (!known || !other) throw new Error('no membership');
  // Here false means that there is no network, and true that there is one.
  storage.setOfflineState(false);
  await enterTenant(known);
  expect(storage.tempTenantInfo).toEqual({ value: known });
  // Tenant 102 has not been visited since the reset, so no portals are stored for it.
  await expect(enterTenant(other)).rejects.toThrow('获取企业权限失败');
  // Without stored menus for 2002, they have to be requested, which fails. Project 2001 has some
  // from the start of the test and uses them.
  await expect(enterProject({ id: '2002', name: '滨江花园二期' }, known)).rejects.toThrow();
  await enterProject({ id: '2001', name: '滨江花园一期' }, known);
  expect(place()).toMatchObject({ project: '2001', menu: '首页' });
});

test.each<[string, () => void, boolean]>([
  ['the whole client is offline', () => client.storage.setOfflineState(false), true],
  ['the project itself is offline', () => client.setOfflineModal(true), false],
])('while %s, a module without an offline mode stays in the menu: %s', async (_, goOffline, stays) => {
  const ask = await server.as('wangwu');
  // Lets requests be answered although the client is offline, as if the device had a copy of each
  // reply.
  jest.spyOn(client.requestSlots, 'requestJSON').mockImplementation(async (path, { method, body }) => ({
    data: (await ask(path, { method, body })).json(),
  }));
  goOffline();
  expect(await loadRights('2001')).toBe(true);
  const names = Object.values(client.storage.loadAuthority('availableMenus')?.items[0] ?? {}).map(({ name }) => name);
  // An offline client keeps the stored menus as they are. A project in offline mode gets its menu
  // built anew, without the modules that need a network.
  expect([names.includes('质量检查'), names.includes('定点巡视')]).toEqual([true, stays]);
  client.setOfflineModal(false);
  jest.restoreAllMocks();
});

test('a project in offline mode restricts neither the choice nor the menu of another project', async () => {
  const membership = client.findUserTenant('101');
  if (!membership) throw new Error('no membership');
  // This applies to project 2001, the current one. The menus are built by the mode of the
  // requested project, which is 2002.
  client.setOfflineModal(true);
  await client.enterProject({ id: '2002', name: '滨江花园二期' }, membership);
  const names = Object.values(client.storage.loadAuthority('availableMenus')?.items[0] ?? {}).map(({ name }) => name);
  expect([client.storage.loadProject(), names.includes('定点巡视')]).toEqual(['2002', true]);
});

test('without module records, a first visit fails and a later one keeps the menus', async () => {
  await server.fail('/app/modules/queryByCodes', { always: true });
  // No menus of 2002 are stored, so there is no root to fall back on and the error is passed on.
  // For 2001 the error is only logged.
  expect(await loadRights('2002')).toBe(false);
  expect(await loadRights('2001')).toBe(true);
  expect(place().menu).toBe('首页');
});

const goToProject = () => client.changeTenantAndProject('101', '2002');
/**
 * Object() returns the membership itself but with the type any, so no check for a missing one is
 * needed.
 */
const goToTenant = () => client.enterTenant(Object(client.findUserTenant('101')));

test.each([
  ['/pmbasic/projects/:projectId', goToProject, {}],
  ['/app/modules/queryByCodes', goToProject, {}],
  ['/app/portals', goToTenant, { status: 200, body: [{ type: 'ALL', platform: 'MOBILEV2' }] }],
])(
  'a late reply to %s does not move the next user to the place that another one has chosen',
  async (path, go, reply) => {
    const count = async () => (await server.requests()).length;
    // The values of a row come last, so the portals arrive late but intact, while the other two
    // replies keep status 0.
    await server.fail(path, { status: 0, delay: 2000, ...reply });
    const late = go().catch(() => undefined);
    // Waits until two counts taken 300 ms apart are equal, for example 12, 14, 14. Then the switch
    // is waiting only for the delayed reply, and the next user can log in.
    for (let before = -1; before !== (await count()); await new Promise((done) => setTimeout(done, 300)))
      before = await count();
    await login('ligong');
    await client.changeTenantAndProject('101', '2001', true);
    const own = place();
    // The late reply must have been handled before the comparison, or the test would pass without
    // having tested anything.
    await late;
    expect(place()).toEqual(own);
  },
);

test('late menus of one user are not stored for the next one', async () => {
  const modules = () => Object.keys(client.storage.loadAuthority('availableModules')?.items[0] ?? {});
  await login('zhanggong');
  await client.changeTenantAndProject('101', '2001', true);
  const asked = async () => (await server.requests()).filter(({ path }) => path === '/app/modules/queryByCodes').length;
  const before = await asked();
  await server.delay('/app/modules/queryByCodes', 3000);
  const late = client.reloadAuthorities('2001').catch(() => undefined);
  // Polls until the server has received the request, so that the delayed reply surely belongs to
  // the first user.
  while ((await asked()) === before) await new Promise((done) => setTimeout(done, 10));
  await login('ligong');
  await client.changeTenantAndProject('101', '2001', true);
  const own = modules();
  await late;
  expect(modules()).toEqual(own);
});

test('late portals of one user are not stored for the next one', async () => {
  await login('zhanggong');
  const path = '/app/portals';
  // The switch before each test has already asked for portals. Only requests after this count show
  // that the late one has been sent.
  const { length } = await server.requests();
  await server.delay(path, 500);
  const late = client.loadPortals('101').catch(() => undefined);
  while (!(await server.requests()).slice(length).some((request) => request.path === path))
    await new Promise((done) => setTimeout(done, 20));
  // Changes the user without a real login, which would take time and send requests of its own.
  client.storage.saveLoginToken('next', '9042');
  await late;
  expect(client.storage.loadPortals('101')).toBeUndefined();
});

test('a reply without modules removes no menu', async () => {
  await server.fail('/uaa/auths/availableModules', { status: 200, body: {} });
  // The load stops before anything is stored, because a missing list of module codes is an error,
  // unlike an empty one. The earlier menus therefore remain.
  expect(await loadRights('2001')).toBe(false);
  expect(place().menu).toBe('首页');
});

test('a failed request keeps the tenant’s settings', async () => {
  const { storage } = client;
  const settings = { qualityConfig: { title: '质量' } };
  storage.saveCustomConfig(settings);
  await server.fail('/construction-basic/tenantConfig');
  // The settings do not decide whether the load succeeds. loadCustomConfig returns before it would
  // replace them.
  expect(await loadRights('2001')).toBe(true);
  expect(storage.loadCustomConfig()).toEqual(settings);
});

describe('the rights of a module', () => {
  // Undefined if no rights are stored for the project.
  const rightsIn = (projectId: string) => client.storage.loadAuthority('Quality_Check', null, projectId)?.items;
  const isLoaded = () => client.storage.loadAuthority('availableModules')?.items[0]?.[quality]?.loaded;

  test('are stored for the requested project', async () => {
    await client.getModuleAuthTargets('2002', quality);
    const rights = rightsIn('2002');
    expect(rights).toContain('BrowseAll');
    // The current project is 2001, so the load for 2002 must leave both its rights and its module
    // record unchanged.
    expect([rightsIn('2001'), isLoaded()]).toEqual([undefined, false]);
    // Without a project, the rights are loaded for the current one.
    await client.getModuleAuthTargets(null, quality);
    expect([rightsIn('2001'), isLoaded()]).toEqual([rights, true]);
  });

  test('are only those of the last reply', async () => {
    await client.getModuleAuthTargets('2001', quality);
    expect(rightsIn('2001')).toContain('BrowseAll');
    // An empty list is a valid answer: the user has no rights on any target. The earlier ones are
    // removed, and the module still counts as loaded.
    await server.fail('/uaa/auths/moduleAuthTargets/:code', { status: 200, body: [] });
    await client.getModuleAuthTargets('2001', quality);
    expect([rightsIn('2001'), isLoaded()]).toEqual([undefined, true]);
  });

  test('are requested again later if they came from the device', async () => {
    const { storage, requestSlots } = client;
    const copy = { data: [{ authTargetCode: 'Quality_Check', actionRights: ['BrowseAll'] }] };
    jest.spyOn(requestSlots, 'requestJSON').mockResolvedValue(copy);
    // The mark `loaded` is set from reachesServer(), so rights that arrive now are stored but the
    // module stays unloaded.
    storage.setOfflineState(false);
    await client.getModuleAuthTargets('2001', quality);
    storage.setOfflineState(true);
    jest.restoreAllMocks();
    expect([rightsIn('2001'), isLoaded()]).toEqual([['BrowseAll'], false]);
  });

  test('are dropped if they arrive after a switch', async () => {
    await server.delay('/uaa/auths/moduleAuthTargets/:code', 2000);
    // The call notes at once that 2001 is the current project. When the reply arrives, 2002 is
    // current, so the rights are returned but not stored.
    const late = client.getModuleAuthTargets('2001', quality);
    await client.changeTenantAndProject('101', '2002');
    await late;
    expect([rightsIn('2001'), rightsIn('2002'), isLoaded()]).toEqual([undefined, undefined, false]);
  });

  test('stay if they cannot be loaded, or if the reply contains none', async () => {
    await client.getModuleAuthTargets('2001', quality);
    // First a failed request, then a reply without a list. Both must be refused before the earlier
    // rights are removed.
    for (const fault of [{}, { status: 200, body: {} }]) {
      await server.fail('/uaa/auths/moduleAuthTargets/:code', fault);
      await expect(client.getModuleAuthTargets('2001', quality)).rejects.toThrow();
      expect(rightsIn('2001')).toContain('BrowseAll');
    }
  });
});
