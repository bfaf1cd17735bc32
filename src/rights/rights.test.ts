/*
 * Checks the rights, menus and modules that a client holds after it has entered a project, against
 * a local test server. Each test starts with `enterProject`, which empties the storage and logs
 * in; then it loads rights or writes menus and modules into the storage, and asks `AuthorityUtil`
 * or the module functions what applies. Several tests change the server's replies or the network
 * state to separate a refusal from a missing reply. The server itself is not reset between tests.
 */
import type { MenuItem } from '#/core/records';
import { clientAndServer } from '#/transport/testing/localServer';

const load = () => ({
  ...(require('#/core/session') as typeof import('#/core/session')),
  ...(require('#/services/session/login') as typeof import('#/services/session/login')),
  ...(require('#/services/tenant') as typeof import('#/services/tenant')),
  ...(require('#/transport/network/connection') as typeof import('#/transport/network/connection')),
  ...(require('./AuthorityUtil') as typeof import('./AuthorityUtil')),
  ...(require('./modules') as typeof import('./modules')),
});

const { server, client } = clientAndServer(load);

/**
 * The storage is emptied first, so that nothing from an earlier user or test counts. The session
 * must be open before the tenant and project are chosen.
 */
const enterProject = async (name: string) => {
  client.storage.resetStorageData();
  await client.openSession(name, await server.login(name));
  await client.changeTenantAndProject('101', '2001', true);
};

const quality = 'Tellan_Integration_Quality_Manage_For_Mobile';

test.each([
  ['zhanggong', { create: true, rectify: true, review: true, deleteStaged: true }],
  ['zhangjian', { create: true, rectify: true, review: false, deleteStaged: true }],
  ['ligong', { create: false, rectify: true, review: false, deleteStaged: false }],
  ['wangjian', { create: false, rectify: false, review: true, deleteStaged: false }],
])('%s has the rights on quality bills that the server grants', async (name, may) => {
  await enterProject(name);
  const { AuthorityUtil } = client;
  // Entering the project does not load the rights of its modules. Until `getModuleAuthTargets` has
  // finished for this module, the answer is no, even for users who may browse.
  expect(AuthorityUtil.isQualityBrowserAuthority('inspection')).toBe(false);
  await AuthorityUtil.getModuleAuthTargets('2001', quality);
  expect(AuthorityUtil.isQualityBrowserAuthority('inspection')).toBe(true);
  expect(AuthorityUtil.isQualityShow()).toBe(true);
  expect({
    create: AuthorityUtil.isQualityCreateAuthority('inspection'),
    rectify: AuthorityUtil.isQualityCreateRectifyAuthority('inspection'),
    review: AuthorityUtil.isQualityCreateReviewAuthority('inspection'),
    deleteStaged: AuthorityUtil.isQualityDeleteAuthority('inspection', 'staged'),
  }).toEqual(may);
});

test('null in the settings of a module or menu entry means not set, but web modules receive it', async () => {
  await enterProject('zhanggong');
  const { AuthorityUtil, storage } = client;
  const module = { id: 1, code: 'M', name: '模块', extData: { platforms: null, offline: { type: null } } };
  const root = { id: 1, name: '', config: { collapse: null } } as unknown as MenuItem;
  storage.setActionRightsAll('2001', {
    availableMenus: [{ root }],
    availableModules: [{ M: module }],
    onlineOnlyMenus: [{}],
  });
  // The null entries disappear at both depths: `platforms` and the nested `type` are gone, but the
  // emptied `offline` object stays. `toStrictEqual` would also notice a key that is left with the
  // value undefined.
  expect(AuthorityUtil.getModuleInfoByCode('M')?.extData).toStrictEqual({ offline: {} });
  expect(AuthorityUtil.getMenuInfoById('root').config).toStrictEqual({});
  expect(AuthorityUtil.getAvailableModules()).toEqual({ M: module });
});

test('if the server does not respond, rights that were loaded earlier apply, even after the menus were reloaded', async () => {
  await enterProject('zhanggong');
  const { AuthorityUtil } = client;
  const documents = 'Tellan_Document_For_Mobile';
  await AuthorityUtil.getModuleAuthTargets('2001', documents);
  await client.changeTenantAndProject('101', '2001', true);
  const path = '/uaa/auths/moduleAuthTargets/:code';
  await server.fail(path, { status: 403 });
  // A refusal rejects although rights were loaded before. A lost reply resolves as long as those
  // earlier rights exist; once `clearActionRights` has removed them, the same lost reply rejects
  // too.
  await expect(AuthorityUtil.getModuleAuthTargets('2001', documents)).rejects.toThrow();
  await server.loseReply(path, { always: true });
  await expect(AuthorityUtil.getModuleAuthTargets('2001', documents)).resolves.toEqual([]);
  AuthorityUtil.clearActionRights();
  await expect(AuthorityUtil.getModuleAuthTargets('2001', documents)).rejects.toThrow();
  // The lost replies were set to last, and would otherwise also hit the next test, which loads
  // module rights from the same path.
  await server.clearFaults();
});

test('a logout deletes the rights, and the menus only if their user is to be forgotten', async () => {
  await enterProject('zhanggong');
  const { AuthorityUtil, storage } = client;
  await AuthorityUtil.getModuleAuthTargets('2001', quality);
  // Without an argument, the rights go and the module counts as not loaded, but the menu tree
  // stays. An argument names the user to forget: '7' is not the current user, so the menus
  // survive, and the current user's own id removes them.
  AuthorityUtil.clearActionRights();
  expect(AuthorityUtil.isQualityBrowserAuthority('inspection')).toBe(false);
  expect(AuthorityUtil.getModuleInfoByCode(quality)?.loaded).toBe(false);
  expect(AuthorityUtil.getMenuInfoById('root').children).not.toHaveLength(0);
  const user = storage.getUserId();
  // The home page of another user still opens without a network.
  AuthorityUtil.clearActionRights('7');
  expect(storage.loadAuthority('availableMenus')).toBeDefined();
  AuthorityUtil.clearActionRights(user);
  expect(storage.loadAuthority('availableMenus')).toBeUndefined();
});

test('the modules of the newer home page belong only to the user who has opened it', async () => {
  await enterProject('zhanggong');
  client.noteHomeEntries({ menus: {}, modules: { M: { id: 1, code: 'M', name: '模块' } } });
  await enterProject('ligong');
  await client.loadVisitedModules('2002');
  // Neither the lookup without a project nor the one for '2002' may find the module that was noted
  // for the first user.
  expect([client.findModule('M'), client.getModuleInfoByCode('M', '2002')]).toEqual([undefined, undefined]);
});

test('a module has its latest address, even if the apps of the current project were loaded earlier', async () => {
  await enterProject('zhanggong');
  const at = (staticUrl: string) => ({ M: { id: 1, code: 'M', name: '门户', extData: { staticUrl } } });
  client.storage.setActionRightsAll('2001', { availableModules: [at('/before')] });
  client.noteHomeEntries({ menus: {}, modules: at('/now') });
  // Module M is now known from two places, with '/before' from the project and '/now' from the
  // home page. The home entry, which was noted last, wins.
  expect(client.findModule('M')?.extData?.staticUrl).toBe('/now');
});

test('rights that are always requested from the server', async () => {
  await enterProject('zhanggong');
  const { AuthorityUtil, storage } = client;
  expect(await AuthorityUtil.hasOfflineModule()).toBe(true);
  const dictionary = '/uaa/auths/moduleAuthTargets/:code';
  // Collects one entry for each call, in order: ModifyAll gives true, Browse alone gives false,
  // status 500 calls the second callback, and no network gives false without counting as a
  // failure. A stored reply would show up here, for example as true in second place.
  const answers: unknown[] = [];
  const ask = () =>
    AuthorityUtil.isEquipmentModifyType(
      (allowed) => answers.push(allowed),
      () => answers.push('failed'),
    );
  await server.fail(dictionary, { status: 200, body: [{ authTargetCode: 'a', actionRights: ['ModifyAll'] }] });
  await ask();
  await server.fail(dictionary, { status: 200, body: [{ authTargetCode: 'a', actionRights: ['Browse'] }] });
  await ask();
  await server.fail(dictionary, { status: 500 });
  await ask();
  storage.setOfflineState(false);
  await ask();
  expect(answers).toEqual([true, false, 'failed', false]);
});

test('in offline mode, a web module without a stored address fails to load instead of being empty', async () => {
  await enterProject('zhanggong');
  const { getModuleThirdUrl, setOfflineModal } = client;
  setOfflineModal(true);
  // Asked before the test requests the address online. The same call succeeds below once the mode
  // is off, so the mode is what makes it fail.
  await expect(getModuleThirdUrl('homeConcealedWorkList')).rejects.toThrow('加载失败');
  setOfflineModal(false);
  expect(await getModuleThirdUrl('homeConcealedWorkList')).toContain('http');
});
