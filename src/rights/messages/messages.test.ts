/*
 * Opens messages and links with the client's modules against a local test server and compares what
 * the user would see. Pages, outside addresses and notices land in `seen` in the order in which
 * they appear, so one list states the whole outcome, and `opened` keeps the parameters of the
 * latest navigation. Before each test the server and the stored state are reset and the same user
 * logs in to project 2001 of tenant 101. Several tests delay a request to act while a message
 * still loads, then wait for the late call, so that anything it opens by mistake shows up.
 */
import type { Id } from '#/core/ids';
import type { ModuleExtData } from '#/core/records';
import type { PageParams } from '#/core/session';
import { clientAndServer } from '#/transport/testing/localServer';
import type { MobileLink, OpenableMessage } from './message';

/**
 * The modules are required when this runs, not when the test file is imported. If two export the
 * same name, the later one wins.
 */
const load = () => ({
  ...(require('#/core/session') as typeof import('#/core/session')),
  ...(require('#/services/session/login') as typeof import('#/services/session/login')),
  ...(require('#/services/tenant') as typeof import('#/services/tenant')),
  ...(require('#/widgets/dialogs/ActionModal') as typeof import('#/widgets/dialogs/ActionModal')),
  ...(require('#/widgets/overlay/stack') as typeof import('#/widgets/overlay/stack')),
  ...(require('#/widgets/overlay/Toast') as typeof import('#/widgets/overlay/Toast')),
  ...(require('../AuthorityUtil') as typeof import('../AuthorityUtil')),
  ...(require('./MessageOpener') as typeof import('./MessageOpener')),
  ...(require('../pageRights') as typeof import('../pageRights')),
  ...(require('../projectSlots') as typeof import('../projectSlots')),
});

const { server, client } = clientAndServer(load);

/** Everything that opens: pages, URLs outside the client, notices. */
let seen: unknown[];
let opened: PageParams;

const navigation = {
  getState: () => undefined,
  // Records the action and performs nothing. A push is logged as the bare page name, other actions
  // with their type, such as "REPLACE PlanPage"; a reset carries a list of routes, and its last
  // one is the page that shows.
  dispatch: ({ type, payload }: { type: string; payload?: { name?: string; params?: PageParams; routes?: any[] } }) => {
    opened = payload?.params ?? {};
    seen.push(type === 'PUSH' ? payload?.name : `${type} ${payload?.name ?? payload?.routes?.at(-1)?.name}`);
  },
};

/**
 * The pages that this client knows. A link to a name outside this list, such as NewPage, has to
 * end in the notice about an old client.
 */
const pages = [
  'QualityDetailPage',
  'MeasurementDetailPage',
  'BuildNodePage',
  'InternalNodePage',
  'ThirdPage',
  'PlanPage',
  'MessageDetailPage',
  'MessageDataListPage',
  'TaskApprovalListPage',
];

beforeAll(() => {
  const { storage, sessionSlots, Toast } = client;
  storage.screens = Object.fromEntries(pages.map((name) => [name, () => null]));
  sessionSlots.showMessage = (text) => seen.push(text);
  jest.spyOn(Toast, 'info').mockImplementation((text) => seen.push(text));
  Object.assign(globalThis, { open: (address: string) => seen.push(address) });
});

const logIn = async (name: string) => {
  await client.openSession(name, await server.login(name));
  await client.changeTenantAndProject('101', '2001', true);
};

beforeEach(async () => {
  await server.reset();
  client.storage.resetStorageData();
  Object.assign(client.storage, { tempConfig: undefined, beforeTemp: undefined, actionData: undefined });
  await logIn('zhanggong');
  // Emptied only after the login, so that nothing the login shows counts as a result.
  seen = [];
  opened = {};
});

const open = (message: OpenableMessage) => client.MessageOpener.openMessage(navigation, message);
/**
 * The message is spread last, so its own `messageType` wins; the cases for TASK and MARK_UP rely
 * on this.
 */
const openNotice = (message: OpenableMessage) => open({ messageType: 'NOTIFICATION', ...message });
const openMobile = (mobile: MobileLink) => openNotice({ linkObject: { mobile } });

const bill = { targetId: 9001, link: '{"module":"inspection"}' };
const text = 'MessageDetailPage';

// The list is compared as a whole, so it also proves that nothing else opened. For the unreadable
// link it has two entries: the failure notice, then the message text that opens anyway.
test.each<[what: string, message: OpenableMessage, sees: unknown[]]>([
  ['a quality bill', { targetType: 'quality', ...bill }, ['QualityDetailPage']],
  ['a safety bill, as long as no page shows it', { targetType: 'safety', ...bill }, ['客户端版本过低，无法打开！']],
  ['a quality notice without a bill', { targetType: 'quality', ...bill, targetId: 0 }, [text]],
  [
    'a quality notice that names a page',
    { targetType: 'quality', targetId: 1, link: '{"mobile":{"type":"PlanPage"}}' },
    ['PlanPage'],
  ],
  [
    'a measurement, whatever page it names',
    { targetType: 'measurement', targetId: '7', link: '{"module":"practice","mobile":{"type":"PlanPage"}}' },
    ['MeasurementDetailPage'],
  ],
  ['a building plan', { targetType: 'buildingPlan' }, ['BuildNodePage']],
  ['a plan with a page of its own', { targetType: 'planTasks', link: '{"module":"PlanPage"}' }, ['PlanPage']],
  ['a link that cannot be read', { link: '{' }, ['打开失败', text]],
  ['a notice without a link', { content: '{"messageContent":"周例会改期"}' }, [text]],
  ['a task', { messageType: 'TASK' }, ['TaskApprovalListPage']],
  ['a message of an unknown kind', { messageType: 'QUESTION' }, ['MessageDataListPage']],
  ['a markup, as long as nothing opens it', { messageType: 'MARK_UP' }, ['客户端版本过低，无法打开！']],
])('%s', async (_, message, sees) => {
  await openNotice(message);
  expect(seen).toEqual(sees);
});

const own = 'Tellan_Integration_Quality_Manage_For_Mobile';
// Several cases fill more than one field to pin down which opener wins: a local page and a
// module's page come before `url`, while a type alone does not keep an address from opening
// outside. `JSON.parse` is used where a field is null, which the type `MobileLink` does not allow.
test.each<[what: string, link: MobileLink, sees: unknown[]]>([
  ['a page', { type: 'PlanPage' }, ['PlanPage']],
  ['a page in place of the current one', { type: 'PlanPage', replaceMode: true }, ['REPLACE PlanPage']],
  ['a page that this client lacks', { type: 'NewPage' }, ['客户端版本过低，无法打开！']],
  ['an address', { type: 'Browser', url: 'https://other.example/a' }, ['https://other.example/a']],
  ['an address that nothing opens', { url: 'javascript:alert(1)' }, ['打开失败']],
  [
    'a local page before its address',
    { type: 'PlanPage', localUrl: '{localPath}a.html', url: 'https://b' },
    ['PlanPage'],
  ],
  ['a business code', { businessCode: 'DEMO_BOARD' }, ['ThirdPage']],
  ['a page of a module, before its address', { type: 'PlanPage', moduleCode: own, url: 'https://b' }, ['PlanPage']],
  ['a module that only the server knows', { type: 'PlanPage', moduleCode: 'Demo_Portal_For_Mobile' }, ['PlanPage']],
  ['a module that nobody knows', { type: 'PlanPage', moduleCode: 'None' }, [text]],
  ['only a notice', { notSupport: true }, ['打开失败，系统暂不支持直接进入业务页面']],
  ['a newer client', { type: 'PlanPage', msgVer: 8, msgTip: '请升级' }, ['请升级']],
  [
    'a newer client without saying more',
    JSON.parse('{"type":"PlanPage","msgVer":8,"msgTip":null}'),
    ['客户端版本过低，无法打开！'],
  ],
  ['another platform', { type: 'PlanPage', platforms: ['web'] }, ['请在澜序云APP中使用此模块']],
  ['no platform', JSON.parse('{"type":"PlanPage","platforms":null}'), ['PlanPage']],
  ['nothing', {}, [text]],
])('a link to %s', async (_, link, sees) => {
  await openMobile(link);
  expect(seen).toEqual(sees);
});

test('a page without a module in its link gets the rights of its feature', async () => {
  const { AuthorityUtil, storage } = client;
  // Puts PlanPage beside the main page of its feature. The link has no module code; the module
  // expected below is the one to which these pages belong.
  storage.pagesBeside = () => ['ProcessMainPage', 'PlanPage'];
  await openMobile({ type: 'PlanPage' });
  expect(seen).toEqual(['PlanPage']);
  expect(AuthorityUtil.getModuleInfoByCode('Tellan_Progress_Management_For_Mobile')?.loaded).toBe(true);
});

test.each([
  ['that a link has opened', '2101'],
  ['that the user only visits', '2102'],
])('newer home: a page has its rights in a project %s, whose apps were never shown', async (_, projectId) => {
  const { AuthorityUtil, storage } = client;
  await client.openSession('lina', await server.login('lina'));
  await client.changeTenantAndProject('102', '2101', true);
  storage.pagesBeside = () => ['QualityModulePage', 'QualityDetailPage'];
  await openMobile({ type: 'QualityDetailPage', projectId });
  expect([storage.loadProject(), AuthorityUtil.isQualityBrowser()]).toEqual([projectId, true]);
});

test('a page that nobody has opened by its menu gets its rights along with its records', async () => {
  const { AuthorityUtil, rightsWithRecords, storage } = client;
  storage.pagesBeside = () => ['ProcessMainPage', 'PlanPage'];
  const ready = rightsWithRecords('PlanPage');
  // The first call starts loading. A second call during that time must return the same promise,
  // and once the rights are there the result is undefined, so a caller has nothing to wait for.
  const loading = ready();
  expect(loading).toBeInstanceOf(Promise);
  expect(ready()).toBe(loading);
  await loading;
  expect(AuthorityUtil.getModuleInfoByCode('Tellan_Progress_Management_For_Mobile')?.loaded).toBe(true);
  expect(ready()).toBeUndefined();
});

test('the rights for a bill are loaded before its page opens; otherwise the user is told why it does not open', async () => {
  const { AuthorityUtil } = client;
  // This hits only the first attempt: the same bill opens at the second one below.
  await server.fail('/uaa/auths/moduleAuthTargets/:code');
  await openNotice({ targetType: 'quality', ...bill });
  expect([seen, AuthorityUtil.isQualityBrowser()]).toEqual([['加载权限失败，请稍后重试'], false]);
  await openNotice({ targetType: 'quality', ...bill });
  // The id comes from `targetId`, and `inspectionType` from `module` in the link text.
  expect(opened).toEqual({ item: { value: { id: 9001, inspectionType: 'inspection' } } });
  expect(AuthorityUtil.isQualityBrowser()).toBe(true);
});

// Only an address on the client's own host gets the login token. In the nested case, removing the
// inner placeholder leaves "{token}" behind, and this must stay as text and not be filled in a
// second pass. In "{host}.other.example" the client's address is merely the beginning of a longer
// host name, so the token is left out.
test.each([
  [
    "the client's own server",
    '{host}/h5/todo.html?t={token}',
    (token: string) => `${server.phoneUrl}/h5/todo.html?t=${token}`,
  ],
  ['another server', 'https://other.example/?t={token}', () => 'https://other.example/?t='],
  [
    'another server, with one placeholder inside another',
    'https://other.example/?t={to{token}ken}',
    () => 'https://other.example/?t={token}',
  ],
  [
    "another server whose name begins with the client's own",
    '{host}.other.example/?t={token}',
    () => `${server.phoneUrl}.other.example/?t=`,
  ],
  ['another server without a scheme', '//other.example/?t={token}', () => '//other.example/?t='],
])('a web page of %s', async (_, url, address) => {
  await openMobile({ type: 'ThirdPage', url, navInfo: { title: '待办' }, params: { a: 1 } });
  const uri = address(client.storage.getLoginToken());
  expect([seen, opened]).toEqual([
    ['ThirdPage'],
    { source: { uri }, navInfo: { title: '待办' }, a: 1, params: { a: 1 } },
  ]);
});

const messageSettings: ModuleExtData = {
  typeNew: 'PlanPage',
  typeMap: {
    plain: { flow: { step: 2 } },
    address: { url: '{host}/h5/flow.html', pageName: 'ThirdPage', title: '流程' },
  },
};
// In the first case the link's flow { name: 'a' } and the entry's { step: 2 } are merged, and
// `targetId` 5 also arrives as `id`. The third type is missing from `typeMap`, so the page in the
// link opens. In the last one `redirectUrl` takes precedence although `plain` has an entry.
test.each([
  ['to a page', messageSettings, 'plain', 'PlanPage', { flow: { name: 'a', step: 2 }, targetId: 5, id: 5 }],
  ['to an address', messageSettings, 'address', 'ThirdPage', { title: '流程', flow: { name: 'a' } }],
  ['without a target', messageSettings, 'MessageDataListPage', 'MessageDataListPage', { id: 5 }],
  [
    'all at one URL',
    { ...messageSettings, redirectUrl: '{host}/all', redirectParams: { pageName: 'BuildNodePage', b: 1 } },
    'plain',
    'BuildNodePage',
    { b: 1 },
  ],
])('a module opens its messages: %s', async (_, extData, type, page, params) => {
  client.storage.setActionRightsAll('2001', {
    availableMenus: [{}],
    availableModules: [{ [own]: { id: 1, code: own, name: '质量检查', extData } }],
    onlineOnlyMenus: [{}],
  });
  await openNotice({ targetId: 5, linkObject: { mobile: { type, moduleCode: own, flow: { name: 'a' } } } });
  expect([seen, opened]).toMatchObject([[page], params]);
});

test('rights that could not be loaded for a message are requested again by the next page', async () => {
  const code = 'Demo_Portal_For_Mobile';
  await server.fail('/uaa/auths/moduleAuthTargets/:code');
  await openMobile({ type: 'PlanPage', moduleCode: code });
  expect(seen).toEqual(['加载权限失败，请稍后重试']);
  // The module record exists even though the request failed; `loaded: false` marks its rights as
  // still to be requested.
  expect(client.AuthorityUtil.getModuleInfoByCode(code)).toMatchObject({ loaded: false });
});

test('a message of another project opens after the databases of that project', async () => {
  const { projectSlots, storage } = client;
  projectSlots.openProjectStores = async (projectId: Id) => {
    // The pause proves that opening waits: without waiting, BuildNodePage would come before "2002
    // 2002" in the list.
    await new Promise((done) => setTimeout(done, 20));
    // The second number shows that the current project has already changed when its stores are
    // opened.
    seen.push(`${projectId} ${storage.loadProject()}`);
  };
  await openNotice({ deptId: '2002', targetType: 'buildingPlan' });
  await openNotice({ deptId: '2002', targetType: 'buildingPlan' });
  // Two messages but one entry for the stores: they are not opened again for the project that is
  // already open.
  expect(seen).toEqual(['2002 2002', 'BuildNodePage', 'BuildNodePage']);
  storage.resetTempProjectInfo('101');
  // The link's own `projectId` takes precedence over the project of the message, so the user stays
  // in 2001.
  await openNotice({ deptId: '2002', linkObject: { mobile: { projectId: '', type: 'PlanPage' } } });
  expect(storage.loadProject()).toBe('2001');
  await open({ messageType: 'TASK', deptId: '2002' });
  expect([storage.loadProject(), seen.at(-1)]).toEqual(['2002', 'TaskApprovalListPage']);
  // The client is shared by the tests, so the slot is emptied again.
  projectSlots.openProjectStores = undefined;
});

test('a web module of another project opens with the settings of that project', async () => {
  const code = 'Demo_Board_For_Mobile';
  const settings = () => client.AuthorityUtil.getModuleInfoByCode(code)?.extData;
  const known = settings();
  await openNotice({ deptId: '2002', linkObject: { mobile: { type: 'ThirdPage', moduleCode: code } } });
  expect([client.storage.loadProject(), seen, settings()]).toEqual(['2002', ['ThirdPage'], known]);
  // Without this, the comparison above would also hold if both settings were undefined.
  expect(known).toBeTruthy();
});

test.each<[what: string, link: MobileLink]>([
  ['is not supported on phones', { notSupport: true }],
  ['is for a newer client', { type: 'PlanPage', msgVer: 8 }],
  ['leads out of the client', { type: 'Browser', url: 'https://other.example/a' }],
])('a message of another project that %s does not change the current project', async (_, mobile) => {
  await openNotice({ deptId: '2002', linkObject: { mobile } });
  expect([client.storage.loadProject(), seen.length]).toEqual(['2001', 1]);
});

test.each<[string, string, OpenableMessage]>([
  ['the modules', '/uaa/auths/availableModules', { targetType: 'buildingPlan' }],
  ['the rights', '/uaa/auths/moduleAuthTargets/:code', { targetType: 'quality', ...bill }],
  ['an unknown module', '/app/modules/:code', { linkObject: { mobile: { type: 'PlanPage', moduleCode: 'None' } } }],
])(
  'a user who no longer waits for %s of another project is back in their own, and nothing opens later',
  async (_, path, message) => {
    const { storage } = client;
    await server.delay(path, 1000);
    const late = openNotice({ deptId: '2002', ...message });
    // Half of the delay: the project has already changed, but the request is still open.
    await new Promise((done) => setTimeout(done, 500));
    expect(storage.loadProject()).toBe('2002');
    // The user presses the back key.
    const cover = client.currentOverlays().find(({ notice }) => !notice);
    client.dismissOverlay(cover?.key ?? '');
    expect([storage.loadProject(), client.currentOverlays()]).toEqual(['2001', []]);
    // Waiting for the late call shows that its answer neither opens a page nor changes the project
    // again.
    await late;
    expect([storage.loadProject(), seen]).toEqual(['2001', []]);
  },
);

test('a record that is opened from a visited project does not appear once the user is back in their own', async () => {
  const { storage } = client;
  await openNotice({ deptId: '2002', targetType: 'buildingPlan' });
  await server.delay('/uaa/auths/moduleAuthTargets/:code', 500);
  // Starts in the project that the first message is still visiting, so the project stays the same
  // and only the rights are waited for.
  const late = openNotice({ deptId: '2002', targetType: 'quality', ...bill });
  await new Promise((done) => setTimeout(done, 100));
  // The home page does this when it has the focus again.
  storage.resetTempProjectInfo();
  await late;
  expect([storage.loadProject(), seen]).toEqual(['2001', ['BuildNodePage']]);
});

test.each(['2003', '0'])('a second message, of project %s, replaces one that still loads', async (deptId) => {
  const { storage } = client;
  await server.delay('/uaa/auths/moduleAuthTargets/:code', 500);
  const first = openNotice({ deptId: '2002', targetType: 'quality', ...bill });
  await new Promise((done) => setTimeout(done, 100));
  // Opens nothing but a notice, yet it ends the visit of the first message: the project is 2001
  // again before that one has finished loading.
  await openNotice({ deptId, linkObject: { mobile: { notSupport: true } } });
  expect(storage.loadProject()).toBe('2001');
  await first;
  expect([storage.loadProject(), seen.length]).toEqual(['2001', 1]);
});

test('a message that fails to open after a logout does not move the next user to another project', async () => {
  const { storage } = client;
  await openNotice({ deptId: '2002', targetType: 'buildingPlan' });
  await server.delay('/uaa/auths/moduleAuthTargets/:code', 1000);
  const mobile = { type: 'PlanPage', moduleCode: 'Demo_Portal_For_Mobile' };
  // At this moment the user still visits 2002, so a late return to the place where the message
  // started would show up as 2002 in the last line.
  const late = openNotice({ deptId: '2001', linkObject: { mobile } });
  await new Promise((done) => setTimeout(done, 300));
  storage.saveLoginToken('');
  await logIn('ligong');
  await late;
  expect(storage.loadProject()).toBe('2001');
});

test('messages of the server open a bill, a URL, a module of another level, and a text', async () => {
  const ask = await server.as('zhanggong');
  // Up to 100 messages are read with one request and then picked by the quoted name in their text,
  // so their order on the server does not matter.
  const { content } = (await ask('/message/messages?size=100')).json<{ content: OpenableMessage[] }>();
  for (const kind of ['质量检查', '巡检看板', '经营看板', '会议']) {
    await openNotice(content.find((message) => message.content?.includes(`"${kind}"`)) ?? {});
  }
  expect(seen).toEqual(['QualityDetailPage', 'ThirdPage', 'ThirdPage', text]);
});

test('an opened message is marked as read', async () => {
  const ask = await server.as('zhanggong');
  const unread = async () =>
    (await ask('/message/messages?isRead=false')).json<{ content: { id: number }[] }>().content.map(({ id }) => id);
  const [first, ...others] = await unread();
  await openNotice({ messageId: first });
  // Gives the request that marks the message time to reach the server, as opening may finish
  // first.
  await new Promise((done) => setTimeout(done, 50));
  expect(await unread()).toEqual(others);
});

describe('another user', () => {
  // One list of arguments for each call of the callback: [[true]] is a single call with success,
  // [[false, reason]] a refusal.
  const answers: unknown[] = [];
  let isWanted: boolean;
  beforeEach(() => {
    isWanted = true;
    // Answers the question at once by pressing one of its two buttons, as `isWanted` says.
    jest.spyOn(client.ActionModal, 'alertConfirmNormal').mockImplementation((_title, _text, cancel, confirm) => {
      (isWanted ? confirm : cancel)?.onPress?.();
    });
  });
  const switchTo = async (user: { token?: string; tenantId?: Id; projectId?: Id }) => {
    answers.splice(0);
    await client.MessageOpener.switchUserPage({ meeting: 1 }, navigation, user, (...answer) => answers.push(answer));
    return [client.storage.getMemberId(), client.storage.loadProject()];
  };

  test.each(['PROJECT', 'MOBILE'])('opens their project and its action, from the level %s', async (level) => {
    client.storage.savePortalType(level);
    const token = await server.login('zhangjian');
    expect(await switchTo({ token, tenantId: '101', projectId: '2002' })).toEqual(['31', '2002']);
    expect([answers, seen, client.storage.actionData]).toEqual([[[true]], ['RESET ProjectHomePage'], { meeting: 1 }]);
  });

  test.each([
    ['a user without a tenant', { token: 'a' }, '参数错误，必须提供用户和租户参数'],
    ['a user whose token the server refuses', { token: 'a', tenantId: '101', projectId: '2001' }, '登录失败'],
    ['a user who is no member of the tenant', { tenantId: '102', projectId: '2101' }, '未找到对应租户'],
    ['a user whom the current one declines', { tenantId: '101', projectId: '2001' }, '已取消'],
  ])('%s does not replace the current user', async (_, user, reason) => {
    // The expected reason also decides the answer: the question is declined only in the last case.
    isWanted = reason !== '已取消';
    const token = client.storage.getLoginToken();
    // Cases without a token get a valid one, so that it is the tenant or the answer that stops the
    // switch, not the login.
    const other = 'token' in user ? user : { ...user, token: await server.login('zhangjian') };
    expect(await switchTo(other)).toEqual(['3001', '2001']);
    expect([answers, seen, client.storage.actionData]).toEqual([[[false, reason]], [], undefined]);
    // Compares with the token from before the attempt: a failed switch has to leave the earlier
    // login in force.
    expect([client.storage.getLoginToken(), client.storage.getUserId()]).toEqual([token, '9001']);
  });

  test('the page is blocked until the project of the new user is open, also after the question', async () => {
    await server.delay('/pmbasic/projects/:projectId', 500);
    const late = switchTo({ token: await server.login('zhangjian'), tenantId: '101', projectId: '2002' });
    // The new user is logged in once the id changes; the project request, held back by 500 ms, is
    // then still open.
    while (client.storage.getUserId() === '9001') await new Promise((done) => setTimeout(done, 20));
    expect(client.currentOverlays()).toHaveLength(1);
    await late;
    expect(client.currentOverlays()).toEqual([]);
  });

  test('a switch of project that fails late does not undo the choice that the user has made meanwhile', async () => {
    // The failure arrives after a second, while the user chooses a project after 200 ms. Undoing
    // that choice would give 2001 at the end.
    await server.fail('/pmbasic/projects/:projectId', { status: 500, delay: 1000 });
    const token = client.storage.getLoginToken();
    const late = switchTo({ token, tenantId: '101', projectId: '2002' });
    await new Promise((done) => setTimeout(done, 200));
    const membership = client.findUserTenant('101');
    if (!membership) throw new Error('no membership');
    await client.enterProject({ id: '2002', name: '滨江花园二期' }, membership);
    expect(await late).toEqual(['3001', '2002']);
  });

  test('who could not be logged in does not bring the earlier login back once the next user has logged in', async () => {
    await server.delay('/pmbasic/projects/:projectId', 500);
    // Counts the earlier requests, so that the loop below only sees those of this switch.
    const { length } = await server.requests();
    const late = switchTo({ token: await server.login('zhangjian'), tenantId: '101', projectId: '2002' });
    // Waits until the switch asks for the project. It is then halfway, and the login saved below
    // takes its place.
    while (!(await server.requests()).slice(length).some(({ path }) => path === '/pmbasic/projects/2002'))
      await new Promise((done) => setTimeout(done, 20));
    client.storage.saveLoginToken('next', '9042');
    await late;
    expect(client.storage.getLoginToken()).toBe('next');
  });
});
