/*
 * Runs the client's bill functions against a local server, as one user after another, and checks
 * three things: what the user may do, which messages appear, and what the server has stored. Each
 * test logs in with `become`, creates a bill with `raise`, reads it with `open` and moves it on
 * with `followUp`, or calls the client directly. The client, the server and the list of messages
 * are shared by the tests, so they must run one after another. Many tests make the server fail,
 * delay or lose a reply to check that a retry repeats nothing and a failure is not taken for
 * success.
 */
import { waitFor } from '@testing-library/react-native';
import { daysFromToday } from '#/core/days';
import { startServerForClient } from '#/transport/testing/localServer';

/**
 * These modules are required when the function is called, not imported at the top, because imports
 * would run before `beforeAll` has started the server. The `typeof import` casts keep the types
 * and load nothing. If two modules export the same name, the later one in this list wins.
 */
const load = () => ({
  ...(require('#/core/session') as typeof import('#/core/session')),
  ...(require('#/platform/events') as typeof import('#/platform/events')),
  ...(require('#/rights/AuthorityUtil') as typeof import('#/rights/AuthorityUtil')),
  ...(require('#/services/session/login') as typeof import('#/services/session/login')),
  ...(require('#/services/tenant') as typeof import('#/services/tenant')),
  ...(require('#/widgets/overlay/Toast') as typeof import('#/widgets/overlay/Toast')),
  ...(require('#/core/state') as typeof import('#/core/state')),
  ...(require('#/services/bills/notices') as typeof import('#/services/bills/notices')),
  ...(require('#/services/quality') as typeof import('#/services/quality')),
  ...(require('#/transport/responseCache') as typeof import('#/transport/responseCache')),
  ...(require('#/pages/quality/settings/quality') as typeof import('#/pages/quality/settings/quality')),
  ...(require('.') as typeof import('.')),
});

let server: Awaited<ReturnType<typeof startServerForClient>>;
let client: ReturnType<typeof load>;
/** The messages that the user has seen, newest last. */
let read: string[];

// The server has to run before `load` is called. Both kinds of messages, those of the dispatcher
// and the toasts, end up in `read`, in the order in which they appear.
beforeAll(async () => {
  server = await startServerForClient();
  client = load();
  client.AppMessageDispatcher.subscribe(({ text }) => read.push(text));
  for (const kind of ['info', 'success', 'fail'] as const) {
    // The mock closes the toast at once, so code that continues in `onClose` does so without
    // waiting for the display time.
    jest.spyOn(client.Toast, kind).mockImplementation((text, _seconds, onClose) => {
      read.push(String(text));
      onClose?.();
    });
  }
});
// The promise of `close` is returned, so Jest waits until the server has stopped.
afterAll(() => {
  client.Toast.hide();
  return server.close();
});
// A new array is enough here: the listeners from `beforeAll` look up `read` when a message
// arrives, so they write to the current one.
beforeEach(async () => {
  await server.reset();
  read = [];
});

const module = 'Tellan_Integration_Quality_Manage_For_Mobile';

/**
 * Makes the one client act as another user. The stored data of the previous user is dropped first,
 * then come the session, tenant and project, and last the rights in that project. Details that
 * were opened before remain as they were, which the tests about stale bills make use of.
 */
const become = async (name: string) => {
  client.storage.resetStorageData();
  await client.openSession(name, await server.login(name));
  await client.changeTenantAndProject('101', '2001', true);
  await client.AuthorityUtil.getModuleAuthTargets('2001', module);
};

/**
 * One day in milliseconds: 24 × 60 × 60 × 1000.
 */
const day = 86_400_000;
/**
 * Built anew at each call, so the deadline is three days after the moment of the call. Values in
 * `more` replace the defaults, and an explicit `undefined` empties a field, as in the test without
 * a section.
 */
const draft = (more = {}) => ({
  inspectionType: 'inspection' as const,
  segmentId: 1,
  segmentName: '一标段',
  buildingId: 11,
  buildingName: '1号楼',
  qualityCheckpointId: 101,
  description: '五层楼板开裂',
  lastRectificationDate: Date.now() + 3 * day,
  responsibleUserId: 41,
  responsibleUserName: '李工',
  reviewers: [{ userId: 51, userName: '王监' }],
  ...more,
});

/**
 * Creates a bill or throws with the messages seen so far, so that a failed setup is not mistaken
 * for the failure under test. The key stands for one opened form; a second form needs another key.
 */
const raise = async (more = {}, submitKey = 'form-1') => {
  const created = await client.sendBill(client.quality, draft(more), { submitKey });
  if (!created?.id) throw new Error(`not created: ${read}`);
  return created.id;
};
/**
 * Loads the bill as the current user sees it now. The result is a snapshot and does not follow
 * later changes on the server.
 */
const open = async (id: string | number) => {
  const detail = await client.quality.loadBill('2001', id, 'inspection');
  if (!detail) throw new Error('no bill');
  return detail;
};
/**
 * The type of the fourth argument of `sendFollowUp`, counted from 0.
 */
type Input = Parameters<typeof client.sendFollowUp>[3];
type Detail = Awaited<ReturnType<typeof open>>;
/**
 * Without a key, each call gets a random one and counts as a new submission. A test of a retry has
 * to pass the same key twice.
 */
const followUp = (
  step: 'rectify' | 'review',
  detail: Detail,
  input: Partial<Input> = {},
  key = String(Math.random()),
) => client.sendFollowUp(client.quality, step, detail, { description: '已处理', photos: [], ...input }, key);
/** The bills with the description of the draft. */
const raised = async () => (await client.searchBills(client.quality, 0, '五层楼板'))?.content ?? [];

/** The steps that the user may take now. They decide which buttons cards and pages show. */
const buttons = (detail: Detail) => {
  // `mayEdit` needs the whole detail with its history, while the other three decide from the bill
  // alone.
  const { quality, mayEdit, mayRectify, mayReview, mayDelete } = client;
  const { inspectionInfo } = detail;
  // The order is fixed, because the tests compare the result with `toEqual`, which respects order.
  return [
    mayEdit(quality, detail) && 'edit',
    mayRectify(quality, inspectionInfo) && 'rectify',
    mayReview(quality, inspectionInfo) && 'review',
    mayDelete(quality, inspectionInfo) && 'delete',
  ].filter(Boolean);
};

// The bill passes through three people: 张检 creates it, 李工 rectifies it and 王监 reviews it. After
// each step the bill is opened again, because the buttons must follow from what the server has
// stored.
test('a bill is rectified, sent back, rectified again and closed', async () => {
  const photo = { name: 'a.jpg', length: 3, file: new Blob(['abc']), randomKey: 'p1' };
  await become('zhangjian');
  const id = await raise({ files: [photo] });
  expect(buttons(await open(id))).toEqual(['edit']);

  await become('ligong');
  let detail = await open(id);
  // The local photo had no `objectId`; its presence shows that the file was uploaded before the
  // bill was sent.
  expect(detail.inspectionInfo.files).toMatchObject([{ name: 'a.jpg', objectId: expect.any(String) }]);
  expect(buttons(detail)).toEqual(['rectify']);
  expect(await followUp('rectify', detail)).toBe(true);
  expect(buttons(await open(id))).toEqual([]);

  await become('wangjian');
  detail = await open(id);
  expect(buttons(detail)).toEqual(['review']);
  const deadline = Date.now() + 5 * day;
  expect(await followUp('review', detail, { status: 'notAccepted', lastRectificationDate: deadline })).toBe(true);
  const sentBack = await open(id);
  const { qcState, lastRectificationDate: first } = sentBack.inspectionInfo;
  expect(qcState).toBe('unrectified');
  // The bill keeps its first deadline of three days. The new one, five days ahead, is stored only
  // in the review step, so code that shows the deadline has to look into the history first.
  expect(daysFromToday(first ?? 0)).toBe(3);
  expect(sentBack.progressInfos.at(-1)).toMatchObject({ lastRectificationDate: deadline });

  await become('ligong');
  expect(await followUp('rectify', await open(id))).toBe(true);
  await become('wangjian');
  detail = await open(id);
  expect(buttons(detail)).toEqual(['review']);
  expect(await followUp('review', detail, { status: 'closed' })).toBe(true);
  detail = await open(id);
  expect(detail.inspectionInfo.qcState).toBe('reviewed');
  // The history runs from the oldest step to the newest, and a rejected round stays in it: two
  // rectifications and two reviews.
  expect(detail.progressInfos.map(({ billType }) => billType)).toEqual(['整改', '复查', '整改', '复查']);
  expect(buttons(detail)).toEqual([]);
});

test('if the checks are in a separate catalogue, a new problem is sent to its service', async () => {
  await become('zhangjian');
  // This setting switches the client to the separate catalogue. It must be stored after `become`,
  // which resets the storage.
  client.storage.saveCustomConfig({ qualityConfig: { form: { isH5: true } } });
  const { data: checks = [] } = (await client.getCheckPoints('2001', 'inspection')) ?? {};
  expect(checks.slice(0, 2)).toMatchObject([
    { name: '主体结构', hasContent: true },
    { name: '钢筋保护层', description: '梁底露筋', lastRectificationDate: 3 },
  ]);
  // The request is built from these values: the path '/主体结构//' gives the catalogue name '主体结构',
  // the unit is joined to the building as '1号楼-1单元', and the text '101' becomes the number 101.
  const place = { qualityCheckpointId: '101', qualityCheckpointFullPath: '/主体结构//', unitName: '1单元' };
  // Months count from 0, so this is 5 January in local time and has to be sent as '2100-01-05'.
  const id = await raise({ ...place, lastRectificationDate: new Date(2100, 0, 5).getTime() });
  // `findLast` picks the newest POST, because the login and other calls may have sent some before.
  const { path, body = '' } = (await server.requests()).findLast(({ method }) => method === 'POST') ?? {};
  expect(path).toBe('/tellan-check/fulfillment/projects/2001/tasks/0/issues');
  expect(JSON.parse(body)).toMatchObject({
    apartment: '1号楼-1单元',
    catalogName: '主体结构',
    checkItems: [{ id: 101, type: 'item' }],
    recheckPersonIds: [51],
    rectificationDate: '2100-01-05',
  });
  expect((await open(id)).inspectionInfo.qcState).toBe('unrectified');

  // The catalogue cannot be loaded any more when the problem is sent, or kept for later.
  await client.clearCacheAll();
  // With `always`, every reply of the catalogue is lost, not just the next one. The cache was
  // emptied before, so the client can't fall back on the copy it has loaded.
  await server.loseReply('/tellan-check/standard/checkCatalogs/catalogItemTreeView', { always: true });
  await raise({ ...place, description: '六层楼板开裂' });
  const later = (await server.requests()).findLast(({ method }) => method === 'POST');
  // The check is still sent with its id, which is known from the form without the catalogue.
  expect(JSON.parse(later?.body ?? '')).toMatchObject({ description: '六层楼板开裂', checkItems: [{ id: 101 }] });
  await server.clearFaults();
});

// The submit key ties attempts to a form. All sends with 'form-1' must lead to one bill, whether
// they overlap or follow each other.
describe('one opened form creates one bill', () => {
  const commit = '/quality/:projectId/qualityInspection/commit';
  const send = (more = {}) => client.sendBill(client.quality, draft(more), { submitKey: 'form-1' });
  beforeEach(() => become('zhangjian'));

  test('if it is submitted twice at the same time', async () => {
    const [first, second] = await Promise.all([send(), send()]);
    expect(first?.id).toBeDefined();
    // The second call gets the same reply as the first, so neither caller sees an error.
    expect(second).toEqual(first);
    expect(await raised()).toHaveLength(1);
  });

  test('if the reply is lost, and the user corrects the form before the retry', async () => {
    // The server carries out the request and only its answer is missing. The client therefore has
    // to report a failure although the bill exists.
    await server.loseReply(commit);
    expect(await send()).toBeUndefined();
    expect(read).toHaveLength(1);
    expect(await send({ description: '五层楼板开裂，长两米' })).toBeDefined();
    // The retry changes the bill from the first attempt: there is one bill, and it has the
    // corrected text.
    expect(await raised()).toMatchObject([{ description: '五层楼板开裂，长两米' }]);
  });

  test('while the next form creates another one', async () => {
    await raise();
    await raise({}, 'form-2');
    expect(await raised()).toHaveLength(2);
  });
});

// The same rule as for forms: with the key 'step' twice, the history holds one entry with the
// later description.
test('a rectification whose reply was lost is one step, even if it is corrected before the retry', async () => {
  await become('zhangjian');
  const id = await raise();
  await become('ligong');
  const detail = await open(id);
  await server.loseReply('/quality/:projectId/qualityRectification/commit');
  expect(await followUp('rectify', detail, {}, 'step')).toBe(false);
  expect(await followUp('rectify', detail, { description: '已修补两处' }, 'step')).toBe(true);
  expect((await open(id)).progressInfos).toMatchObject([{ description: '已修补两处' }]);
});

test('if two people open the same task, the slower one gets a message and changes nothing', async () => {
  await become('zhangjian');
  const id = await raise();
  await become('ligong');
  expect(await client.assignFollowUp(client.quality, 'rectify', id, { userId: 61, userName: '王五' })).toBe(true);
  expect(read.at(-1)).toBe('任务分派成功, 整改任务已分派给王五');
  await become('wangwu');
  // 王五 opens the bill while it still waits for rectification. This copy keeps offering the button
  // after 李工 has finished the step.
  const stale = await open(id);
  expect(buttons(stale)).toEqual(['rectify']);
  await become('ligong');
  expect(await followUp('rectify', await open(id), { description: '李工整改' })).toBe(true);
  await become('wangwu');
  expect(await followUp('rectify', stale, { description: '王五整改' })).toBe(false);
  // The message names the person who was faster and the current state, so the user knows that a
  // refresh is needed.
  expect(read.at(-1)).toBe('单据已由李工整改，现为“待复查”，请刷新后查看最新状态');
  expect((await open(id)).progressInfos).toMatchObject([{ description: '李工整改' }]);
});

test('if the project changes during the upload of photos, nothing is sent there and the user is told why', async () => {
  await become('zhangjian');
  const id = await raise();
  const photo = () => ({ name: 'a.jpg', length: 3, file: new Blob(['abc']), randomKey: 'p1' });
  // Changes the project while an upload is under way. The delay of 100 ms keeps the upload open,
  // and `send` is not awaited until the project has changed. Afterwards the project is set back
  // for the next step.
  const leaveDuring = async (send: () => Promise<unknown>) => {
    await server.delay('/pfo/v1/upload', 100);
    const sending = send();
    client.storage.saveProject(2002, '');
    const result = await sending;
    client.storage.saveProject(2001, '');
    return result;
  };
  const bill = draft({ files: [photo()] });
  expect(await leaveDuring(() => client.sendBill(client.quality, bill, { submitKey: 'form-2' }))).toBeUndefined();
  await become('ligong');
  const detail = await open(id);
  expect(await leaveDuring(() => followUp('rectify', detail, { photos: [photo()] }))).toBe(false);
  expect(read).toEqual(Array(2).fill('项目已切换，请回到原项目后重新提交'));
  const sent = (await server.requests()).filter(({ path }) => path.endsWith('/commit'));
  // The one commit is that of `raise`. Neither the second bill nor the rectification got past its
  // upload.
  expect(sent).toHaveLength(1);
});

/** The buttons by user, for a problem created by 张检, rectified by 李工 and reviewed by 王监. */
test.each([
  ['zhanggong', { unrectified: ['delete'], unreviewed: ['delete'], reviewed: ['delete'] }],
  ['zhangjian', { unrectified: ['edit'], unreviewed: [], reviewed: [] }],
  ['ligong', { unrectified: ['rectify'], unreviewed: [], reviewed: [] }],
  ['wangjian', { unrectified: [], unreviewed: ['review'], reviewed: [] }],
  ['wangwu', { unrectified: [], unreviewed: [], reviewed: [] }],
])('%s is offered exactly those actions that the server allows', async (name, offered) => {
  await become(name);
  // `ask` sends requests to the server directly, so the answers show the server's own rules and
  // not the checks of the client.
  const ask = await server.as(name);
  for (const [qcState, expected] of Object.entries(offered)) {
    const filter = { qcState: [qcState] };
    const bills = await client.loadBills(client.quality, 0, {
      qcState: 'filter',
      inspectionType: 'inspection',
      filter,
    });
    // A bill that was sent back already has a history.
    const details = await Promise.all((bills?.content ?? []).map(({ id }) => open(id)));
    const detail = details.find((one) => qcState !== 'unrectified' || !one.progressInfos.length);
    if (!detail) throw new Error(`no ${qcState} bill`);
    expect({ qcState, buttons: buttons(detail) }).toEqual({ qcState, buttons: expected });

    const { id } = detail.inspectionInfo;
    // A step refers to the one before it: the last entry of the history, or the bill itself if
    // there is none yet.
    const latest = detail.progressInfos.at(-1)?.id ?? id;
    const bill = `/quality/2001/qualityInspection/${id}`;
    const common = { inspectionId: id, description: '试', files: [], videos: [] };
    // The requests are wrapped in functions, so that none is sent before its turn. Deletion comes
    // last, since the other tries need the bill.
    const tries = {
      edit: () => ask(`${bill}/commit`, { method: 'PUT', body: draft() }),
      rectify: () =>
        ask('/quality/2001/qualityRectification/commit', { method: 'POST', body: { ...common, flawId: latest } }),
      review: () => {
        const body = { ...common, status: 'closed', rectificationId: latest };
        return ask('/quality/2001/qualityReviews/commit', { method: 'POST', body });
      },
      delete: () => ask(bill, { method: 'DELETE' }),
    };
    // Actions that are not offered are tried too. A missing button must mean a refusal, and an
    // offered one must work.
    for (const [button, request] of Object.entries(tries)) {
      const { status } = await request();
      expect({ qcState, button, allowed: status === 200 }).toEqual({
        qcState,
        button,
        allowed: expected.includes(button),
      });
    }
  }
});

test.each([
  ['review', { status: 'notAccepted' }, '您还未选择整改期限!'],
  ['review', { status: 'notAccepted', lastRectificationDate: Date.now() - day }, '整改期限不能早于当前日期！'],
] as const)('a %s with %j is not sent', async (step, input, message) => {
  await become('zhangjian');
  const detail = await open(await raise());
  // The number of requests must stay the same, which shows that the client itself rejects the
  // input before it asks the server.
  const before = (await server.requests()).length;
  expect(await followUp(step, detail, input)).toBe(false);
  expect(read.at(-1)).toBe(message);
  expect(await server.requests()).toHaveLength(before);
});

test('the user is told why a bill was refused, and can send the form again', async () => {
  await become('zhangjian');
  const send = (more = {}) => client.sendBill(client.quality, draft(more), { submitKey: 'form-1' });
  // The first message of the list below comes from this call; the client finds the missing section
  // itself. The others follow in the order of the faults: 502, 504, a reply without an id, and a
  // failed upload.
  expect(await send({ segmentId: undefined })).toBeUndefined();
  await server.fail('/quality/:projectId/qualityInspection/commit', { status: 502, body: {} });
  expect(await send()).toBeUndefined();
  // A gateway that no longer waits for the server does not know whether it has refused the bill.
  await server.fail('/quality/:projectId/qualityInspection/commit', { status: 504, body: '<html></html>' });
  expect(await send()).toBeUndefined();
  // A reply without an id is an error, whatever its status is.
  await server.fail('/quality/:projectId/qualityInspection/commit', { status: 200, body: {} });
  expect(await send()).toBeUndefined();
  await server.fail('/kelvo/attachment/operationCode');
  const photo = { name: 'a.jpg', length: 3, file: new Blob(['abc']), randomKey: 'p1' };
  expect(await send({ files: [photo] })).toBeUndefined();
  expect(read).toEqual(['您还未选择标段！', '提交失败', '请求超时，请稍后重试', '提交失败', '上传图片失败']);
  expect(await raised()).toHaveLength(0);
  // After five failures the same key still works, so a failed attempt does not use up the form.
  expect(await send({ files: [photo] })).toBeDefined();
});

test('a reply that says nothing about the bills is no empty list', async () => {
  await become('zhangjian');
  // The status is 200, but the list is missing. Shown as an empty list, this would tell the user
  // that there are no bills.
  await server.fail('/quality/:projectId/qualityInventory/all', { status: 200, body: {} });
  await expect(client.loadBills(client.quality, 0, {})).rejects.toThrow('服务器返回的数据无法读取');
});

test('without the server, nothing is changed and nothing is reported as done', async () => {
  await become('ligong');
  const waiting = await client.loadBills(client.quality, 0, { qcState: 'waitForTrack', inspectionType: 'inspection' });
  const [bill] = waiting?.content ?? [];
  if (!bill) throw new Error('nothing waits');
  const detail = await open(bill.id);
  const before = (await server.requests()).length;
  // Passing `false` puts the client into offline mode, as the messages below show. The bill is
  // loaded before that, because the steps need its details.
  client.storage.setOfflineState(false);
  expect(await followUp('rectify', detail)).toBe(false);
  expect(await client.assignFollowUp(client.quality, 'rectify', bill.id, { userId: 42, userName: '赵工' })).toBe(false);
  expect(await client.removeBill(client.quality, bill)).toBe(false);
  expect(await client.sendBill(client.quality, draft({ id: bill.id }), { submitKey: 'x' })).toBeUndefined();
  expect(read).toEqual(Array(4).fill('当前处于离线模式，功能暂时无法使用'));
  // Each of the four calls ends with the message, without even trying to reach the server.
  expect(await server.requests()).toHaveLength(before);
});

test('the problem of an outside firm is updated together with its bill, but only after the bill has changed', async () => {
  // Reads the problems directly from the server as 张工's account 'zhanggong', whoever uses the
  // client at the moment.
  const problems = async () => {
    const ask = await server.as('zhanggong');
    return (await ask('/safety/problemAccount/101/list')).json<{ id: number; state: number }[]>();
  };
  const source = { sourceModuleCode: 'Tellan_ThirdPartyList_Mobile', sourceExtData: JSON.stringify({ id: 800 }) };
  await become('zhanggong');
  // The callback receives the new bill as JSON text. If the bill is not created, the promise stays
  // open and the test runs into its time limit.
  const called = new Promise<string>((sourceCallback) =>
    client.sendBill(client.quality, draft(source), { submitKey: 'form-1', source: { ...source, sourceCallback } }),
  );
  const { id } = JSON.parse(await called);
  expect((await problems())[0]).toMatchObject({ id: 800, state: 3 });

  await become('ligong');
  await followUp('rectify', await open(id));
  await become('wangjian');
  // The failed review must leave the problem in state 3. Only the successful one moves it to state
  // 2.
  await server.fail('/quality/:projectId/qualityReviews/commit');
  expect(await followUp('review', await open(id))).toBe(false);
  expect((await problems())[0]).toMatchObject({ state: 3 });
  expect(await followUp('review', await open(id))).toBe(true);
  // `followUp` may return before the problem is updated, so the test has to wait for it.
  await waitFor(async () => expect((await problems())[0]).toMatchObject({ state: 2 }));

  await become('zhanggong');
  const { inspectionInfo } = await open(id);
  // Neither a 404 nor a general failure counts as a deletion here, so all three problems must
  // remain.
  await server.fail('/quality/:projectId/qualityInspection/:id', { method: 'DELETE', status: 404 });
  expect(await client.removeBill(client.quality, inspectionInfo)).toBe(false);
  await server.fail('/quality/:projectId/qualityInspection/:id', { method: 'DELETE' });
  expect(await client.removeBill(client.quality, inspectionInfo)).toBe(false);
  expect(await problems()).toHaveLength(3);
  // The reply is lost, so the first call can't report success. The repeated call does, and then
  // two of the three problems are left.
  await server.loseReply('/quality/:projectId/qualityInspection/:id', { method: 'DELETE' });
  expect(await client.removeBill(client.quality, inspectionInfo)).toBe(false);
  expect(await client.removeBill(client.quality, inspectionInfo)).toBe(true);
  await waitFor(async () => expect(await problems()).toHaveLength(2));
});

test('if several people review a bill, the problem of an outside firm is closed after the last one', async () => {
  const source = { sourceModuleCode: 'Tellan_ThirdPartyList_Mobile', sourceExtData: JSON.stringify({ id: 800 }) };
  const reviewers = [{ userId: 51 }, { userId: 3001 }];
  await become('zhangjian');
  const id = await raise({ ...source, multiReview: true, reviewers });
  await become('ligong');
  await followUp('rectify', await open(id));
  // Counts the requests that update the outside firm's problem.
  const closed = async () =>
    (await server.requests()).filter(({ path }) => path.endsWith('/appUpdateRectificationInfoById')).length;
  // Both reviewers have opened the bill before either of them accepts.
  await become('wangjian');
  // Both reviewers use this one copy, so the second accepts with details from before the first
  // acceptance.
  const opened = await open(id);
  for (const [name, state, notices] of [
    ['wangjian', 'unreviewed', 0],
    ['zhanggong', 'reviewed', 1],
  ] as const) {
    await become(name);
    expect(await followUp('review', opened)).toBe(true);
    // Waits until no notice is left to send. Otherwise a count of 0 could just mean that the
    // request is still to come.
    await waitFor(() => expect(client.hasWaitingNotice(() => true)).toBe(false));
    expect(await closed()).toBe(notices);
    expect((await open(id)).inspectionInfo.qcState).toBe(state);
  }
});

test('each count equals the length of its list, and drafts are only shown to their authors', async () => {
  await become('zhangjian');
  await client.quality.requests.save('2001', 'practice', draft({ inspectionType: 'practice' }));
  for (const name of ['zhangjian', 'ligong']) {
    await become(name);
    const counts = await client.countBills(client.quality, { inspectionType: 'inspection' });
    for (const qcState of ['waitForTrack', 'staged']) {
      const list = await client.loadBills(client.quality, 0, { qcState, inspectionType: 'inspection' });
      // The count is compared with `totalElements`, because `content` holds just one page.
      expect({ name, qcState, count: counts?.[qcState] }).toEqual({ name, qcState, count: list?.totalElements });
    }
    // Without this check, a count of 0 and an empty list would pass as equal.
    expect(counts?.waitForTrack).toBeGreaterThan(0);
    expect(Boolean(counts?.staged)).toBe(name === 'zhangjian');
  }
});
