/*
 * Runs a client against a local server and checks what the device still answers once that server
 * is out of reach. Most tests follow one path: log in, let a record reach the device, change it as
 * the user or through a second session, then read the same addresses again under a loss. `kinds`,
 * `ways` and `losses` are tables for these steps, and `withoutServer` and `always` build the found
 * and the expected results in the same shape. The tests share `server`, `client`, `storage` and
 * `isLost`. A restart replaces `client`, so helpers read that variable and require modules when
 * they are called. Replies are noted in the background, so `isNoted` or `isKnown` has to come
 * before a loss.
 */
import '#/platform/testing/browserStorage';
import type { Id } from '#/core/ids';
import { startServerForClient } from '#/transport/testing/localServer';
import { restarter } from '../../testing/restart';

let server: Awaited<ReturnType<typeof startServerForClient>>;
let restart: () => ReturnType<ReturnType<typeof restarter>> & typeof import('..');
/**
 * Changes with every restart. A helper that kept an earlier client would ask modules that still
 * have the old entries in memory.
 */
let client: ReturnType<typeof restart>;
let storage: typeof import('#/core/session').storage;
let isLost = false;

beforeAll(async () => {
  server = await startServerForClient();
  const restartStore = restarter();
  // Loads a client and connects it. The exports of both modules go into one object, where those of
  // the second win if a name occurs twice. The slots are filled on each call, so that requests are
  // answered by the functions of the modules just loaded, and not by those of the client before.
  restart = () => {
    const loaded = { ...restartStore(), ...(require('..') as typeof import('..')) };
    const { requestSlots } = require('#/transport/request') as typeof import('#/transport/request');
    const { offlineAnswers } = require('../../storedReplies') as typeof import('../../storedReplies');
    const { insertStepIds } = require('#/services/bills/unseenSteps') as typeof import('#/services/bills/unseenSteps');
    const { inspectionFormSlots } = forms();
    Object.assign(requestSlots, offlineAnswers, { insertStepIds });
    loaded.answerFromBills();
    inspectionFormSlots.load = async () => loaded.offlineForms;
    return loaded;
  };
  ({ storage } = require('#/core/session') as typeof import('#/core/session'));
  const connectivity = require('#/transport/network/connectivity') as typeof import('#/transport/network/connectivity');
  // The flag is read on every call, so a test can lose the network and get it back between two
  // requests without a new mock.
  jest.spyOn(connectivity, 'isConnected').mockImplementation(() => !isLost);
  // Copies are updated only when a test says so, and not by the client of an earlier test.
  const { setTimeout: later } = globalThis;
  // Work with a delay of exactly 3000 or 30,000 ms is dropped and never runs, while other delays,
  // such as the 50 or 300 ms of the tests below, go to the real timer. `later` is taken before the
  // spy is set, otherwise this function would call itself. Tests that need renewed copies call
  // `keepRenewing` instead.
  const onlyOthers = (work: () => void, delay = 0) => ([3000, 30_000].includes(delay) ? 0 : later(work, delay));
  jest.spyOn(globalThis, 'setTimeout').mockImplementation(onlyOthers as typeof setTimeout);
});
afterAll(() => server.close());

const forms = () => require('#/services/inspectionForms') as typeof import('#/services/inspectionForms');
/**
 * Required on each call, for the same reason as the client: a module kept from before a restart
 * would go on using the old slots.
 */
const bills = () => ({
  ...(require('#/services/quality/api') as typeof import('#/services/quality/api')),
  ...(require('#/services/safety/api') as typeof import('#/services/safety/api')),
  ...(require('#/services/measurement') as typeof import('#/services/measurement')),
  ...(require('#/services/bills/write') as typeof import('#/services/bills/write')),
});

beforeEach(async () => {
  await server.reset();
  isLost = false;
  // The value is the opposite of what the name suggests: true means that the user works online,
  // and false is the offline mode. It is set together with the project before the restart, so that
  // the new client starts with both.
  storage.setOfflineState(true);
  storage.saveProject(2001, '');
  storage.saveLastTenant('101');
  client = restart();
});

const loggedIn = async (name: string, user: string, member: string) => {
  storage.saveLoginToken(await server.login(name), user);
  storage.saveTenant(member);
  const { exists, unlink } = require('#/platform/storage/files') as typeof import('#/platform/storage/files');
  // Bills are cleared for each kind with a condition that keeps none, because they would otherwise
  // reach the next test. `server.reset` concerns only the server and leaves the device as it is.
  for (const kind of ['quality', 'security', 'measurement', 'inspectionForms'] as const)
    await client.clearBills(kind, () => false);
  if (await exists(client.userFolder())) await unlink(client.userFolder());
  // A second client is needed after the folder is gone. Entries are read once per folder and then
  // stay in memory, so the first client would still know what the deleted files contained.
  client = restart();
  client.allowOffline(true);
};
const foreman = () => loggedIn('ligong', '9041', '41');
const inspector = () => loggedIn('zhangjian', '9031', '31');

type Rows = { id: Id; position?: string }[];

/** Reads like a page: from the server, or without it from the device. Undefined if neither has an answer. */
const read = async <T>(path: string): Promise<T | undefined> => {
  const { requestJSON } = require('#/transport/request') as typeof import('#/transport/request');
  // A request that fails gives undefined instead of an error, so that a test can compare "no
  // answer" like any other result. The data may also be null, if the server replied without
  // content.
  return (await requestJSON<T>(path, { method: 'GET' }).catch(() => undefined))?.data;
};
/**
 * Lists of places are plain arrays, those of bills are pages with `content`. Null, a page without
 * content and a failed request all become an empty array, so callers can filter or count without a
 * check.
 */
const rows = async (path: string): Promise<Rows> => {
  const data = await read<Rows | { content: Rows }>(path);
  return (Array.isArray(data) ? data : data?.content) ?? [];
};

/** A type of record: how it is read, and how the user changes it online. */
interface Kind {
  login: () => Promise<void>;
  id: number;
  /** The list of open records, which contains the record at first. */
  open: string;
  detail: string;
  change: (id: number) => Promise<unknown>;
  /** What its page contains after the change. */
  changed: object;
}

/**
 * The same words are sent and later looked for in the result, so a page only passes if it has the
 * user's own text and not just a new state.
 */
const answer = { description: '已修补', files: [] };
/**
 * The steps are compared as a whole array, which must have exactly one element. A change that is
 * already in the copy and is applied to it once more would give two steps and fail.
 */
const answered = {
  inspectionInfo: expect.objectContaining({ qcState: 'unreviewed' }),
  progressInfos: [expect.objectContaining(answer)],
};
/**
 * Asks for bills that wait for a repair by the current user. Once answered, a bill is
 * `unreviewed`, so it has to leave this list, also when the device answers.
 */
const openOnes = 'page=0&size=30&qcState=unrectified&sources=REVIEWER';
const places = '/statistic/2001/inspectionForms';
/**
 * Both the page of the patrol and the start of other addresses: `/rectification` is appended for
 * an answer, and tests cut off the end to get the address for new patrols or the list of all of
 * them.
 */
const patrol = '/statistic/2001/projectInspections/qualityInspections/7001';

/**
 * A function, because the date has to be that of the call. It checks the three items of procedure
 * 711 together, after which the place is expected at procedure 712.
 */
const check = () => ({
  procedureId: 711,
  procedureName: '基层处理',
  checkedProcedureItems: [7112, 7113, 7114].map((itemId) => ({ itemId, itemName: '' })),
  description: '符合要求',
  checkDate: Date.now(),
  checkUsers: [{ userId: 31, userName: '张检' }],
  files: [],
  lastRecordId: null,
});

const kinds: Record<string, Kind> = {
  quality: {
    login: foreman,
    id: 20_001,
    open: `/quality/2001/qualityInventory/all?${openOnes}`,
    detail: '/quality/2001/qualityInventory/20001/detail',
    change: (id) => bills().createSubmitRepair(2001, { ...answer, inspectionId: id, flawId: id }),
    changed: answered,
  },
  safety: {
    login: foreman,
    id: 30_001,
    open: `/safety/2001/safetyInventory/all?${openOnes}`,
    detail: '/safety/2001/safetyInventory/30001/detail',
    change: (id) => bills().safetyRequests.rectify(2001, { ...answer, inspectionId: id, flawId: id }),
    changed: answered,
  },
  patrol: {
    login: foreman,
    id: 7001,
    open: `/statistic/2001/projectInspections?${openOnes}`,
    detail: patrol,
    // Patrols are answered with `writeBill` directly. `waiting` names the record that the change
    // belongs to, and its data type is `projectInspection`, not the key `patrol` of this table.
    // With any other type or id, the change would be noted for a different entry, since entries
    // are found by `dataType_recordId`.
    change: (id) =>
      bills().writeBill(`${patrol}/rectification`, {
        method: 'POST',
        body: { ...answer, inspectionId: id },
        waiting: { dataType: 'projectInspection', formId: id, taskName: '', title: '', content: '' },
      }),
    changed: answered,
  },
  measurement: {
    login: foreman,
    id: 40_001,
    open: `/measurement/2001/measurementInventory/all?${openOnes}`,
    detail: '/measurement/2001/measurementInventory/40001/detail',
    change: (id) => bills().createSubmitMeasurementRectification(2001, { ...answer, inspectionId: id, flawId: id }),
    changed: answered,
  },
  place: {
    login: inspector,
    id: 7201,
    open: `${places}?segmentId=1&typeId=71`,
    detail: `${places}/7201/currentProcedure`,
    // A check does not close a place but moves it on, so what changes is its current procedure,
    // and the place stays in its list.
    change: (id) => forms().submitInspectionFormRecords(2001, id, check()),
    changed: { procedureId: 712 },
  },
};

/**
 * The store of downloads has its own names for two of these: `security` for safety and
 * `inspectionForms` for places. Patrols have no entry, because they are not downloaded by
 * condition here.
 */
const kindsOfBills = { quality: 'quality', safety: 'security', measurement: 'measurement', place: 'inspectionForms' };

/** Resolves when the device can answer this request. */
const isKnown = async (path: string): Promise<void> => {
  // Asks the device and not the server, and null means that it has no answer yet. `setImmediate`
  // lets pending replies and file work go on between two attempts. If no answer ever comes, the
  // loop does not end and the time limit of the test reports it.
  while ((await client.requestJSON(path, {})) === null) await new Promise(setImmediate);
};

/** The device answers only after it has noted all earlier replies. */
const isNoted = ({ open }: Kind) => client.requestJSON(open, {});

/**
 * The type is written as `quality` only to satisfy the compiler, and callers cast the other kinds
 * to it. The texts in `words` are shown to users and do not matter here.
 */
const download = async (type: 'quality', filter: object): Promise<void> => {
  const words = { title: '', subTitle: '', timeText: '', downloadTime: '' };
  await client.beginJob({ ...words, projectId: 2001, type, filter });
  const queue = await client.billJobs();
  // Both conditions are needed: between two tasks the queue may not be running although another
  // one is due, and during the last task nothing is due although it still runs.
  while (queue.isRunning || queue.nextTask()) await new Promise(setImmediate);
};

/** How a record has come to the device. */
const ways: Record<string, (name: string, kind: Kind) => Promise<unknown>> = {
  // The elements are awaited from left to right, so the list is loaded before the loop starts to
  // wait for the page. The page itself is not opened by the user here, which is the difference
  // from the next way.
  list: async (_name, { open, detail }) => [await rows(open), await isKnown(detail)],
  page: async (_name, { open, detail }) => [await rows(open), await read(detail), await isKnown(detail)],
  download: (name) =>
    download(kindsOfBills[name as keyof typeof kindsOfBills] as 'quality', { qcState: ['unrectified'] }),
  todo: async () => {
    const queue = await client.loadTaskDataQuene(false);
    // The callback is called for more than the end of the queue, so the promise resolves only when
    // its second argument is true. Whether a task succeeded is ignored, so this also returns if
    // the network is lost.
    await new Promise<void>((done) => void queue.startAllTask(client.TaskItemStates.all, (_ok, end) => end && done()));
  },
};

/**
 * The order counts. The restart has to be last, because it ends everything that was only in
 * memory, so the other two losses would otherwise be tried with a client that has already
 * forgotten it. The first test also takes the last key as the restart.
 */
const losses: Record<string, () => void> = {
  'the network is lost': () => {
    isLost = true;
  },
  'the user works offline': () => storage.setOfflineState(false),
  'the client was restarted without a network': () => {
    // The network is lost before the restart, so that the new client cannot load anything from the
    // server while it starts.
    isLost = true;
    client = restart();
  },
};

/**
 * Undoes either kind of loss, whichever was set. A restart is not undone: the new client stays in
 * use.
 */
const back = () => {
  isLost = false;
  storage.setOfflineState(true);
};

/** The results for each way in which the server can be out of reach. */
const withoutServer = async <Found>(find: () => Promise<Found>): Promise<Record<string, Found>> => {
  const found: Record<string, Found> = {};
  // The losses are tried one after the other on the same device, and each result is stored under
  // the name of its loss, so that a failure shows which one it was. If `find` throws, `back` is
  // skipped, but `beforeEach` sets both values again.
  for (const [loss, lose] of Object.entries(losses)) {
    lose();
    found[loss] = await find();
    back();
  }
  return found;
};
/**
 * The expected side of `withoutServer`. For example, `always(false)` gives an object with the
 * three names of `losses`, each with false.
 */
const always = (found: unknown) => Object.fromEntries(Object.keys(losses).map((loss) => [loss, found]));

const isListed = async ({ open, id }: Kind) => (await rows(open)).some((row) => row.id === id);

/**
 * Five kinds in four ways would be 20 cases. Measurements and places have no to-dos here, which
 * takes away two, and patrols have no download, which takes away one, so 17 remain.
 */
const cases = Object.keys(kinds).flatMap((name) =>
  Object.keys(ways)
    .filter((way) => way !== 'todo' || !['measurement', 'place'].includes(name))
    .filter((way) => way !== 'download' || name !== 'patrol')
    .map((way) => [name, way] as const),
);

test.each(cases)('%s from a %s is no longer open offline after the user has handled it', async (name, way) => {
  const kind = kinds[name] as Kind;
  await kind.login();
  await ways[way]?.(name, kind);
  await kind.change(kind.id);
  await isNoted(kind);
  // For a place the first value is false without a look at the list, because a checked place is
  // still listed. So the expected pair can be the same for all kinds.
  const found = await withoutServer(async () => [name !== 'place' && (await isListed(kind)), await read(kind.detail)]);
  const changed = expect.objectContaining(kind.changed);
  // What a page has shown ends with the client, unless it was downloaded.
  const anew = Object.keys(losses).at(-1) ?? '';
  // Copies from a download or a to-do must survive the restart with the change. For a list or a
  // page, both results are allowed: if the page can still be read after the restart, it must
  // contain the change, and if not, it must be undefined. An outdated page fails in either case.
  const isAll = ['download', 'todo'].includes(way) || found[anew]?.[1];
  expect(found).toEqual({ ...always([false, changed]), ...(!isAll && { [anew]: [false, undefined] }) });
});

test('a user who has downloaded some bills also keeps those from lists and from to-dos', async () => {
  const { open } = kinds.quality as Kind;
  await foreman();
  await download('quality', { inspectionTypes: ['practice'] });
  await ways.todo?.('quality', kinds.quality as Kind);
  // No list has been loaded yet at this point, so the open bills can come only from the download
  // and the to-dos. Their number has to be that of the to-dos: a bill that came in both ways
  // counts once.
  storage.setOfflineState(false);
  const todos = (await client.TaskManager.taskDataTaskQueue()).taskItems.filter(
    ({ dataType }) => dataType === 'quality',
  );
  expect(await rows(open)).toHaveLength(todos.length);
  storage.setOfflineState(true);
  const listed = (await rows(open)).length;
  expect(listed).toBeGreaterThan(todos.length);
  isLost = true;
  // `last: false` is the point here: with only the network lost, the device cannot know whether
  // the server has more, so its list must not claim to be complete.
  expect(await read(open)).toMatchObject({ last: false, content: { length: listed } });
});

test.each([
  ['quality', 'download'],
  ['quality', 'todo'],
  ['measurement', 'download'],
  ['patrol', 'todo'],
])('%s from a %s is shown offline as its list has shown it since', async (name, way) => {
  const kind = kinds[name] as Kind;
  await kind.login();
  await ways[way]?.(name, kind);
  // This session talks to the server directly and not through the client. So the device learns of
  // the answer only from the list that it loads afterwards, and not from a change of its own user.
  const ask = await server.as('ligong');
  // Only the page of a measurement contains its readings.
  const { items } = (await ask(kind.detail)).json<{ inspectionInfo: { items?: object[] } }>().inspectionInfo;
  const body = { ...answer, inspectionId: kind.id, flawId: kind.id };
  const path = name === 'patrol' ? `${patrol}/rectification` : `/${name}/2001/${name}Rectification/commit`;
  expect((await ask(path, { method: 'POST', body })).status).toBe(200);
  // Without the two conditions, because the answered bill is no longer in the filtered list, and
  // its new state would not reach the device.
  await rows(kind.open.replace('&qcState=unrectified&sources=REVIEWER', ''));
  await isNoted(kind);
  // The text of the step is only on the page of the bill.
  const step = expect.objectContaining({ billType: '整改', description: expect.stringContaining('不在本机') });
  // `items` is expected only where the page had it, so for a measurement. Its list leaves out the
  // readings, and they must be taken from the earlier copy instead of being lost with the newer
  // row.
  const inspectionInfo = expect.objectContaining({ qcState: 'unreviewed', ...(items && { items }) });
  const bill = { inspectionInfo, progressInfos: [step] };
  expect(await withoutServer(async () => [await isListed(kind), await read(kind.detail)])).toEqual(
    always([false, bill]),
  );
});

test.each(['list', 'download', 'todo'])(
  'a bill from a %s is gone offline once its list no longer contains it',
  async (way) => {
    const kind = kinds.quality as Kind;
    await kind.login();
    expect(await isListed(kind)).toBe(true);
    await ways[way]?.('quality', kind);
    const colleague = await server.as('zhanggong');
    expect((await colleague(`/quality/2001/qualityInspection/${kind.id}`, { method: 'DELETE' })).status).toBe(200);
    // The same address as before, now without the bill. Only the comparison of the two replies
    // tells the device that the bill is gone, as no reply says so directly.
    expect(await isListed(kind)).toBe(false);
    await isNoted(kind);
    expect(await withoutServer(() => isListed(kind))).toEqual(always(false));
    // Renewing must not bring the bill back from an old copy, so the result is checked both before
    // and after it.
    await client.keepRenewing();
    expect(await withoutServer(() => isListed(kind))).toEqual(always(false));
  },
);

test.each([
  ['has no content', null],
  ['lacks the bill, but its page still opens', { content: [], last: true }],
])('a bill that waits for the user still does so if its list %s', async (_case, body) => {
  const kind = kinds.quality as Kind;
  await kind.login();
  await ways.todo?.('quality', kind);
  await rows(kind.open);
  // The reply has status 200, so it is not a failed request, but it does not prove a deletion
  // either. Null says nothing about any bill, and in the second case the page of the missing bill
  // can still be read. The to-do has to stay open in both.
  await server.fail('/quality/2001/qualityInventory/all', { status: 200, body });
  expect(await isListed(kind)).toBe(false);
  if (body) await read(kind.detail);
  await isNoted(kind);
  const found = await withoutServer(async () => [await isListed(kind), client.checkCacheFormInfo(kind.id, 'quality')]);
  expect(found).toEqual(always([true, '']));
});

/** Rectifies the bill as a colleague. */
const rectifyElsewhere = async ({ id }: Kind): Promise<void> => {
  const ask = await server.as('ligong');
  const body = { ...answer, inspectionId: id, flawId: id };
  expect((await ask('/quality/2001/qualityRectification/commit', { method: 'POST', body })).status).toBe(200);
};

const all = '/quality/2001/qualityInventory/all?page=0&size=30';

/** Creates a bill online, as the current user. */
const makeBill = async (): Promise<number> => {
  // Takes over the fields of an existing bill, except its id, so that the new one is complete. If
  // the list is empty, the default leaves no fields at all.
  const [{ id: _id, ...words } = { id: 0 }] = await rows(all);
  const waiting = { dataType: 'quality', taskName: '', title: '', content: '' };
  const url = '/quality/2001/qualityInspection/commit';
  const { data } = await bills().writeBill(url, { method: 'POST', body: words, proof: 'id', waiting });
  // The reply may be an object with an id or the id itself: `{ id: 5 }` and `5` both give 5,
  // because a number wrapped by `Object` has no `id`.
  return Number(Object(data).id ?? data);
};

test('a new bill of the user is added to the downloaded ones, even if the user opens it at once', async () => {
  const kind = kinds.quality as Kind;
  await inspector();
  await ways.download?.('quality', kind);
  const id = await makeBill();
  const detail = `/quality/2001/qualityInventory/${id}/detail`;
  // The page is opened before the device has surely noted the new bill. What the page leaves in
  // the entry must not make the renewal believe that the bill is already among the downloaded
  // ones.
  await read(detail);
  await isNoted(kind);
  await client.keepRenewing();
  expect(await withoutServer(async () => Object(await read(detail)).inspectionInfo?.id)).toEqual(always(id));
});

test.each<[string, () => Promise<number>]>([
  ['created', async () => inspector().then(makeBill)],
  [
    'answered',
    async () => {
      const { login, change, id } = kinds.quality as Kind;
      await login();
      await change(id);
      return id;
    },
  ],
])('a bill that the user has %s is gone once its list no longer contains it', async (_case, work) => {
  const id = await work();
  const isThere = async () => (await rows(all)).some((row) => row.id === id);
  // The list is loaded between the user's change and the deletion, so a reply has already
  // confirmed the change. The next test leaves out this step.
  expect(await isThere()).toBe(true);
  const colleague = await server.as('zhanggong');
  expect((await colleague(`/quality/2001/qualityInspection/${id}`, { method: 'DELETE' })).status).toBe(200);
  expect(await isThere()).toBe(false);
  await isNoted(kinds.quality as Kind);
  expect(await withoutServer(isThere)).toEqual(always(false));
});

test('a bill that a colleague deletes before its list shows what the user has answered is gone without a network', async () => {
  const { login, change, id } = kinds.quality as Kind;
  await login();
  const isThere = async () => (await rows(all)).some((row) => row.id === id);
  expect(await isThere()).toBe(true);
  // No list is loaded between this answer and the deletion, so the device holds a change that no
  // reply has contained yet. It must not keep the bill alive for that reason.
  await change(id);
  const colleague = await server.as('zhanggong');
  expect((await colleague(`/quality/2001/qualityInspection/${id}`, { method: 'DELETE' })).status).toBe(200);
  expect(await isThere()).toBe(false);
  await isNoted(kinds.quality as Kind);
  expect(await withoutServer(isThere)).toEqual(always(false));
});

test('a new bill stays known without a network if the reply to an earlier list arrives after one that has the bill', async () => {
  await inspector();
  const list = '/quality/2001/qualityInventory/all?page=0&size=10';
  const own = { description: '临边缺护栏' };
  const isThere = async () => (await rows(list)).some((row) => Object(row).description === own.description);
  const [first] = await rows(list);
  const { id: _id, code: _code, ...words } = (first ?? {}) as Record<string, unknown>;
  const asked = async () => (await server.requests()).filter(({ path }) => list.startsWith(path)).length;
  const before = await asked();
  await server.delay('/quality/2001/qualityInventory/all', 500);
  const late = rows(list);
  // Waits until the server has logged one more request. Only then is the new bill made, so the
  // first list was surely requested before the bill existed.
  while ((await asked()) === before) await new Promise(setImmediate);
  const colleague = await server.as('zhangjian');
  await colleague('/quality/2001/qualityInspection/commit', { method: 'POST', body: { ...words, ...own } });
  expect(await isThere()).toBe(true);
  await late;
  isLost = true;
  expect(await isThere()).toBe(true);
});

test('a bill that the user has deleted does not return because an earlier reply about it arrives last', async () => {
  await loggedIn('zhanggong', '9001', '1');
  const { id } = kinds.quality as Kind;
  const isThere = async () => (await rows(all)).some((row) => row.id === id);
  expect(await isThere()).toBe(true);
  const detail = `/quality/2001/qualityInventory/${id}/detail`;
  const asked = async () => (await server.requests()).filter(({ path }) => path === detail).length;
  const before = await asked();
  await server.delay(detail, 500);
  const late = read(detail);
  while ((await asked()) === before) await new Promise(setImmediate);
  await bills().writeBill(`/quality/2001/qualityInspection/${id}`, {
    method: 'DELETE',
    waiting: { dataType: 'quality', formId: id, taskName: '', title: '', content: '' },
  });
  expect(await isThere()).toBe(false);
  await late;
  // The awaited reply has reached the reader, but the device may note it a little later. The pause
  // gives it time to do so, otherwise the check could come too early to see the bill return.
  await new Promise((done) => setTimeout(done, 50));
  isLost = true;
  expect(await isThere()).toBe(false);
});

test('a form that was sent from another project counts until its bill changes again', async () => {
  const kind = kinds.quality as Kind;
  await kind.login();
  await rectifyElsewhere(kind);
  const folder = client.userFolder();
  storage.saveProject(2002, '');
  const { noteChange } = require('.') as typeof import('.');
  const url = '/quality/2001/qualityRectification/commit';
  // The folder was taken while project 2001 was open and is passed along, because 2002 is the
  // current one now. Without it, the change would be noted in the entries of the wrong project.
  await noteChange({ dataType: 'quality', formId: kind.id, url, method: 'POST', body: answer, answer: null }, folder);
  storage.saveProject(2001, '');
  const state = async () => (await rows(all)).flatMap((row) => (row.id === kind.id ? Object(row).qcState : []));
  expect(await state()).toEqual(['unreviewed']);
  const colleague = await server.as('wangjian');
  const { progressInfos } = (await colleague(kind.detail)).json<{ progressInfos: { id: Id }[] }>();
  const body = { inspectionId: kind.id, rectificationId: progressInfos.at(-1)?.id, description: '', status: 'closed' };
  await colleague('/quality/2001/qualityReviews/commit', { method: 'POST', body });
  // A sent form counts while `since` is not below the time of the returned version. If it changed
  // version 5, it is still applied to a reply with time 5, but no longer to one with time 6. So
  // the review of the colleague must not be covered by the earlier answer.
  expect(await state()).toEqual(['reviewed']);
  isLost = true;
  expect(await state()).toEqual(['reviewed']);
});

test.each([
  ['quality', '/quality/:projectId/qualityRectification/commit'],
  ['place', '/statistic/:projectId/inspectionForms/:formId/records'],
])(
  'a change of a %s belongs to its project, even if the user opens another one before the reply',
  async (name, request) => {
    const kind = kinds[name] as Kind;
    await kind.login();
    await ways.download?.(name, kind);
    await server.delay(request, 200);
    const changing = kind.change(kind.id);
    // After 100 of the 200 ms, the request is on its way and its reply is still missing. The
    // project changes exactly in between.
    await new Promise((done) => setTimeout(done, 100));
    storage.saveProject(2002, '');
    await changing;
    storage.saveProject(2001, '');
    await isNoted(kind);
    expect(await withoutServer(() => read(kind.detail))).toEqual(always(expect.objectContaining(kind.changed)));
  },
);

const todoOf = async ({ id }: Kind) =>
  (await client.TaskManager.taskDataTaskQueue()).taskItems.find(({ formId }) => Number(formId) === id);

test('the to-do of a deleted bill is closed, even if the user leaves the project right after the list', async () => {
  const kind = kinds.quality as Kind;
  await kind.login();
  await ways.todo?.('quality', kind);
  await rows(kind.open);
  await (await server.as('zhanggong'))(`/quality/2001/qualityInspection/${kind.id}`, { method: 'DELETE' });
  await rows(kind.open);
  storage.saveProject(2002, '');
  // The client may go on working on the missing bill after the list has returned. It has to finish
  // that in the folder of project 2001, although 2002 is open during this time.
  await new Promise((done) => setTimeout(done, 300));
  storage.saveProject(2001, '');
  expect((await todoOf(kind))?.state).toEqual(client.TaskItemStates.synchronized);
});

test('an answered bill stays answered, even if the user leaves the project while its copy is renewed', async () => {
  const kind = kinds.quality as Kind;
  await kind.login();
  await ways.todo?.('quality', kind);
  await kind.change(kind.id);
  const asked = async () => (await server.requests()).filter(({ path }) => path === kind.detail).length;
  const before = await asked();
  await server.delay(kind.detail, 200);
  const renewal = client.keepRenewing();
  // Leaves the project only when the renewal has asked for the page, so that its reply arrives
  // under another project. The copy must still be written to the place that was current when the
  // renewal began.
  while ((await asked()) === before) await new Promise(setImmediate);
  storage.saveProject(2002, '');
  await renewal;
  storage.saveProject(2001, '');
  expect(await withoutServer(() => read(kind.detail))).toEqual(always(expect.objectContaining(answered)));
});

test('a list that was requested before the user answered a bill does not reopen its to-do', async () => {
  const kind = kinds.quality as Kind;
  await kind.login();
  await ways.todo?.('quality', kind);
  const colleague = await server.as('zhangjian');
  const { inspectionInfo: body } = (await colleague(kind.detail)).json<{ inspectionInfo: object }>();
  const change = { method: 'PUT', body };
  // Gives the bill a version that its to-do does not have. `reopenTodo` stops at once if both
  // times are equal, so without this step the to-do would stay closed for that reason, and the
  // order of the requests would not matter.
  expect((await colleague(`/quality/2001/qualityInspection/${kind.id}/commit`, change)).status).toBe(200);
  await rows(kind.open);
  await server.delay('/quality/2001/qualityInventory/all', 600);
  const late = rows(kind.open);
  await new Promise((done) => setTimeout(done, 100));
  await kind.change(kind.id);
  await late;
  await isNoted(kind);
  expect((await todoOf(kind))?.state).toEqual(client.TaskItemStates.synchronized);
});

test('to-dos stay available without a network if an attempt to update them has failed', async () => {
  const kind = kinds.quality as Kind;
  await kind.login();
  await ways.todo?.('quality', kind);
  const { OfflineModeSwitch } = require('../../modeSwitch') as typeof import('../../modeSwitch');
  const before = await OfflineModeSwitch.loadOfflineNum();
  isLost = true;
  // This attempt ends without new data. It must not delete the to-dos that are there before their
  // replacements have arrived.
  await ways.todo?.('quality', kind);
  expect(await OfflineModeSwitch.loadOfflineNum()).toEqual(before);
  expect(await withoutServer(() => isListed(kind))).toEqual(always(true));
});

test('a page that a proxy does not find takes no bill off the device, and is no complete download', async () => {
  const kind = kinds.quality as Kind;
  await kind.login();
  await ways.download?.('quality', kind);
  await kind.change(kind.id);
  await isNoted(kind);
  // A 404 with a page of HTML does not come from the server's own answers, so it does not say that
  // the bill is deleted. It is repeated for each request, because the renewal and the later
  // download both have to meet it.
  await server.fail(kind.detail, { status: 404, body: '<html></html>', always: true });
  await client.keepRenewing();
  const isKept = async () => (await rows(all)).some(({ id }) => id === kind.id);
  expect(await withoutServer(isKept)).toEqual(always(true));
  await client.clearBills('quality', () => false);
  await download('quality', { qcState: ['unreviewed'] });
  // The page of the bill could not be loaded, so the job must not count as done, even though its
  // queue has come to an end.
  expect((await client.billJobs()).taskItems.map(client.isDone)).toEqual([false]);
});

test('bills from lists are kept, even if the user leaves the project while others are cleared', async () => {
  const kind = kinds.quality as Kind;
  await kind.login();
  await ways.download?.('quality', kind);
  await rectifyElsewhere(kind);
  await rows(all);
  await isNoted(kind);
  const cleared = client.clearBills('quality', () => true);
  storage.saveProject(2002, '');
  await cleared;
  storage.saveProject(2001, '');
  // The downloaded copy still has the bill as open, only the newer row from the list says
  // otherwise. If clearing had removed that row, or had looked for it in the other project, the
  // bill would be listed as open again.
  expect(await withoutServer(() => isListed(kind))).toEqual(always(false));
});

test('a damaged entry does not keep later changes from being stored', async () => {
  const kind = kinds.quality as Kind;
  await kind.login();
  await ways.download?.('quality', kind);
  const { writeFile } = require('#/platform/storage/files') as typeof import('#/platform/storage/files');
  // An empty file is not valid JSON, so reading the entries fails as a whole. The restart that
  // follows is needed because entries are loaded only once for each folder.
  await writeFile(`${client.userFolder()}/${client.OfflineDataTypes.taskQuene.code}/records/damaged.json`, '');
  client = restart();
  await kind.change(kind.id);
  await isNoted(kind);
  expect(await withoutServer(() => isListed(kind))).toEqual(always(false));
});

test('what is known about a to-do beyond its copy is removed with it', async () => {
  const kind = kinds.quality as Kind;
  await kind.login();
  const { readDir } = require('#/platform/storage/files') as typeof import('#/platform/storage/files');
  const kept = async () =>
    (await readDir(`${client.userFolder()}/${client.OfflineDataTypes.taskQuene.code}/records`)).length;
  await ways.todo?.('quality', kind);
  await kind.change(kind.id);
  await isNoted(kind);
  // One file for each stored entry. The answer is not yet in the copy of the to-do, so the entry
  // has to survive a restart.
  expect(await kept()).toBe(1);
  await ways.todo?.('quality', kind);
  await client.keepRenewing();
  client = restart();
  await client.keepRenewing();
  // The to-dos have been loaded again, so the copy contains the answer, and the entry has neither
  // open changes nor another time than the copy. Such entries are removed, as every start would
  // otherwise read them again.
  expect(await kept()).toBe(0);
});

test('bills that were removed from the device do not return after a restart', async () => {
  const kind = kinds.quality as Kind;
  await kind.login();
  await ways.download?.('quality', kind);
  await rectifyElsewhere(kind);
  await rows(all);
  await client.clearBills('quality', () => false);
  losses['the client was restarted without a network']?.();
  // The list had returned a newer version of a downloaded bill, which was therefore stored beside
  // the copy. Clearing has to take both, otherwise the entry would bring the bill back.
  expect(await rows(all)).toEqual([]);
});

/** The times at which the people named on the bills of a list have opened them. */
const readTimes = async (path: string) => {
  const ask = await server.as('zhangjian');
  const { content } = (await ask(path)).json<{ content: Record<string, unknown>[] }>();
  const isTime = (name: string, value: unknown) =>
    /FirstBrowseTime$|^firstBrowseTime$/.test(name) ? value : undefined;
  // Goes through objects and arrays at any depth. Null also counts as an object and gives nothing,
  // and so do fields with other names. So `{ a: { firstBrowseTime: 5 }, b: null }` gives `[5]`,
  // and a bill that someone opens gets a longer row than before.
  const timesIn = (value: unknown): unknown[] =>
    Object.entries(Object(value)).flatMap(([name, one]) =>
      typeof one === 'object' ? timesIn(one) : (isTime(name, one) ?? []),
    );
  return content.map((bill) => [bill.id, ...timesIn(bill)]);
};

const reviewer = () => loggedIn('wangjian', '9051', '51');
const ofAll = 'page=0&size=100';

test.each([
  ['contractor', foreman, 'unrectified'],
  ['reviewer', reviewer, 'unreviewed'],
])('seeing a list does not count as opening its bills, for a %s', async (_case, login, qcState) => {
  await login();
  const lists = [
    '/quality/2001/qualityInventory/all',
    '/safety/2001/safetyInventory/all',
    patrol.replace(/\/\w+\/\d+$/, ''),
  ];
  const times = () => Promise.all(lists.map((list) => readTimes(`${list}?${ofAll}&qcState=${qcState}`)));
  const before = await times();
  for (const list of lists) {
    expect(await rows(`${list}?${ofAll}&qcState=${qcState}&sources=REVIEWER`)).not.toHaveLength(0);
  }
  // Waits until all requests in advance are sent.
  const asked = async () => (await server.requests()).length;
  // Ends when two counts 200 ms apart are equal: with 12, 15 and 15 requests it waits twice. The
  // start value of -1 makes sure that it waits at least once.
  for (let count = -1; count !== (await asked()); ) {
    count = await asked();
    await new Promise((done) => setTimeout(done, 200));
  }
  expect(await times()).toEqual(before);
});

const sendAll = async () => {
  const queue = await client.TaskManager.formDataTaskQueue();
  await new Promise<void>((done) => void queue.startAllTask(client.TaskItemStates.all, (_ok, end) => end && done()));
  return queue.taskItems;
};

test('an answer to a bill that is only known from its list waits while the server does not return the bill', async () => {
  await reviewer();
  const list = `/quality/2001/qualityInventory/all?${ofAll}&qcState=unreviewed&sources=REVIEWER`;
  const formId = (await rows(list))[0]?.id ?? 0;
  const path = `/quality/2001/qualityInventory/${formId}/detail`;
  isLost = true;
  const shown = await read<{ progressInfos: { id: Id }[] }>(path);
  // The step comes from the device, which has made it from the list, so its id is not one that the
  // server knows. It has to be replaced before the answer is sent.
  const rectificationId = shown?.progressInfos.at(-1)?.id;
  const body = { inspectionId: formId, rectificationId, description: '合格', status: 'closed' };
  await client.saveCacheForm({
    url: '/quality/2001/qualityReviews/commit',
    method: 'POST',
    dataType: 'quality',
    formId,
    body,
  });
  isLost = false;
  await server.fail(path, { status: 200, body: null });
  // With an empty page the real id of the step cannot be found. The form then stays in the queue
  // as waiting, and is neither sent with the wrong id nor marked as refused.
  expect((await sendAll()).map(({ taskItemState }) => taskItemState.name)).toEqual(['待同步']);
});

test.each([
  ['nobody else has changed it', 'has the answer', false],
  ['a colleague has answered first', 'refuses the answer', true],
])('an answer to a bill that is only known from its list: if %s, the server %s', async (_case, _result, isLate) => {
  await reviewer();
  const list = `/quality/2001/qualityInventory/all?${ofAll}&qcState=unreviewed&sources=REVIEWER`;
  const [bill] = await rows(list);
  const id = bill?.id ?? 0;
  const path = `/quality/2001/qualityInventory/${id}/detail`;
  isLost = true;
  const shown = await read<{ progressInfos: { id: Id }[] }>(path);
  const body = {
    inspectionId: id,
    rectificationId: shown?.progressInfos.at(-1)?.id,
    description: '合格',
    status: 'closed',
  };
  const url = '/quality/2001/qualityReviews/commit';
  await client.saveCacheForm({ url, method: 'POST', dataType: 'quality', formId: id, body });
  const colleague = await server.as('wangjian');
  const { progressInfos } = (await colleague(path)).json<{ progressInfos: { id: Id }[] }>();
  const rectificationId = progressInfos.at(-1)?.id;
  // Uses the real id of the step, so the server accepts this review first. The user's own answer
  // then refers to a step that has already been reviewed.
  const later = { ...body, rectificationId, status: 'notAccepted', lastRectificationDate: Date.now() };
  if (isLate) expect((await colleague(url, { method: 'POST', body: later })).status).toBe(200);
  isLost = false;
  const [form] = await sendAll();
  expect(form?.errorMsg ?? '').toEqual(isLate ? expect.stringContaining('单据已由') : '');
});

test('a place deleted by any user stays deleted, and a new one is listed in its section', async () => {
  await loggedIn('zhanggong', '9011', '11');
  await ways.download?.('place', kinds.place as Kind);
  const section = `${places}?segmentId=1&typeId=71`;
  const place = { typeId: 71, segmentId: 1, segmentName: '一标段', building: '1号楼', position: '夹层' };
  await forms().addInspectionForm(2001, place);
  const known = (await rows(section)).map(({ id }) => id);
  expect(known).toHaveLength(2);
  const own = known.find((id) => id !== 7201) ?? 0;
  const colleague = await server.as('zhanggong');
  await colleague(`${places}/7201`, { method: 'DELETE' });
  await rows(section);
  const named = expect.objectContaining({ id: own, position: '夹层' });
  expect(await withoutServer(() => rows(section))).toEqual(always([named]));
  // Here the user deletes the place, and no list is loaded afterwards. The device has to take it
  // out on the strength of the change alone.
  await forms().deleteInspectionForm(2001, own);
  expect(await withoutServer(() => rows(section))).toEqual(always([]));
});

test('a new bill whose reply was lost is listed only once', async () => {
  await inspector();
  const url = '/quality/2001/qualityInspection/commit';
  const ask = await server.as('zhangjian');
  const list = '/quality/2001/qualityInventory/all?page=0&size=10';
  const [first] = (await ask(list)).json<{ content: Record<string, unknown>[] }>().content;
  const { id: _id, code: _code, ...words } = first ?? {};
  const body = { ...words, description: '临边缺护栏' };
  expect((await ask(url, { method: 'POST', body })).status).toBe(200);
  const count = async () => (await rows(list)).filter((bill) => Object(bill).description === '临边缺护栏').length;
  const form = { url, method: 'POST', dataType: 'quality', body: { description: '临边缺护栏' } };
  // The server already has this bill, but the client only has a form without a reply. It must
  // recognise the two as the same, or the list would show the bill and the form.
  await client.saveCacheForm({ ...form, submitKey: 'key', isUnanswered: true });
  expect(await count()).toBe(1);
  isLost = true;
  expect(await count()).toBe(1);
  isLost = false;
  await client.saveCacheForm({ ...form, submitKey: 'another' });
  // The second form has the same text, but it was never sent without an answer, so it is a bill of
  // its own and is added to the first.
  expect(await count()).toBe(2);
});

test('a measurement whose reply was lost is listed beside others that were begun shortly before', async () => {
  await inspector();
  const { createSaveMeasurementInspection, measurementPaths } = bills();
  const place = { checkTypeCode: 'process', deptTypes: [{ code: 'own', name: '建设方' }], buildingId: 11, floorId: 31 };
  const begun = { ...place, items: [{ itemId: 701, itemName: '垂直度' }] };
  await createSaveMeasurementInspection(2001, { baseInfo: begun, stateInfo: { needRectification: false } });
  const list = measurementPaths.list(2001, 0, 10, ['staged']);
  const form = { url: '/measurement/2001/measurementInspection', method: 'POST', dataType: 'measurement' };
  // The first form equals the measurement that the server has, the second has another floor and
  // the third another item. So one of three is recognised, and two remain as waiting, with ids
  // that begin with an underscore.
  const lost = [begun, { ...begun, floorId: 32 }, { ...begun, items: [{ itemId: 702, itemName: '平整度' }] }];
  for (const [index, baseInfo] of lost.entries())
    await client.saveCacheForm({
      ...form,
      submitKey: `lost${index}`,
      body: { baseInfo, stateInfo: { needRectification: undefined } },
      isUnanswered: true,
      isDraft: true,
    });
  const waiting = async () => (await rows(list)).filter(({ id }) => String(id).startsWith('_')).length;
  expect(await waiting()).toBe(2);
  isLost = true;
  expect(await waiting()).toBe(2);
});

test('a copy is renewed once, however often that begins', async () => {
  const kind = kinds.quality as Kind;
  await kind.login();
  await ways.download?.('quality', kind);
  await kind.change(kind.id);
  await isNoted(kind);
  const count = async () => (await server.requests()).filter(({ path }) => path === kind.detail).length;
  const before = await count();
  // Both calls begin before either has finished, so the second has to join the work of the first.
  // Otherwise the page would be requested twice.
  await Promise.all([client.keepRenewing(), client.keepRenewing()]);
  expect((await count()) - before).toBe(1);
});

test('a new measurement has all readings that were sent since, even if the server has not returned it yet', async () => {
  await inspector();
  const items = [701, 702].map((itemId) => ({ itemId, itemName: `${itemId}` }));
  const place = { checkTypeCode: 'process', deptTypes: [{ code: 'own', name: '建设方' }], buildingId: 11, floorId: 31 };
  const { createSaveMeasurementInspection, editSaveMeasurementInspection } = bills();
  const id = (await createSaveMeasurementInspection(2001, { baseInfo: { ...place, items } })).data?.id ?? 0;
  const records = items.map((item) => ({ ...item, isOk: true, measurementRecords: [{ isOk: true }] }));
  // Each reading is sent in its own request, and neither the page nor a list is loaded in between.
  // The device has to combine the new measurement with both changes, not only with the last one.
  for (const record of records) await editSaveMeasurementInspection(2001, id, { records: [record] });
  isLost = true;
  const bill = { id, items: records };
  expect(await read(`/measurement/2001/measurementInventory/${id}/detail`)).toMatchObject({ inspectionInfo: bill });
  expect(await rows('/measurement/2001/measurementInventory/all?page=0&size=10')).toMatchObject([bill]);
});

test('a measurement that the user has begun can be continued without a network once its list has shown it', async () => {
  await inspector();
  const id = (await rows('/measurement/2001/measurementInventory/all?page=0&size=10&qcState=staged'))[0]?.id;
  // There is no `expect`, because this wait is the check: if the device never gets an answer for
  // the draft, the test runs out of time.
  await isKnown(`/measurement/2001/measurementInventory/${id}/detail`);
});

test('a renamed place is listed under its last name without a network, also after a restart', async () => {
  await inspector();
  const place = { typeId: 71, segmentId: 1, segmentName: '一标段', building: '1号楼' };
  const { id } = (await forms().addInspectionForm(2001, { ...place, position: '夹层' })) as { id: Id };
  await rows(`${places}?segmentId=1&typeId=71`);
  await forms().editInspectionForm(2001, id, { building: '1号楼', position: '夹层东' });
  storage.setOfflineState(false);
  client = restart();
  // An array is matched with its exact length, so the place must not be listed a second time under
  // its former name.
  expect(await rows(`${places}?segmentId=1&typeId=71`)).toMatchObject([{ id, position: '夹层东' }]);
});

test('a new place is listed without a network, also after a restart, until the user deletes it', async () => {
  await inspector();
  await read('/statistic/inspection/types/71/procedures');
  const place = { typeId: 71, segmentId: 1, segmentName: '一标段', building: '1号楼' };
  const add = (position: string) => forms().addInspectionForm(2001, { ...place, position });
  const { id } = (await add('夹层')) as { id: Id };
  storage.setOfflineState(false);
  const positions = async () => (await rows(`${places}?segmentId=1&typeId=71`)).map(({ position }) => position);
  // The first place was stored by the server, this one only waits in the queue. Both have to be in
  // the list, in the order in which they were added.
  await add('屋面');
  expect(await positions()).toEqual(['夹层', '屋面']);
  await forms().deleteInspectionForm(2001, id);
  expect(await positions()).toEqual(['屋面']);
  client = restart();
  expect(await positions()).toEqual(['屋面']);
});

test.each<[string, () => Promise<unknown>, object]>([
  [
    'a check waits there after a restart',
    async () => {
      // The check is saved in offline mode and has not been sent when the user is online again.
      // The reply of the server does not contain it, so the list has to mark the place as having
      // something unsent.
      storage.setOfflineState(false);
      await forms().submitInspectionFormRecords(2001, 7201, check());
      client = restart();
      storage.setOfflineState(true);
    },
    { id: 7201, unsent: {} },
  ],
  [
    'the server has refused its deletion',
    async () => {
      storage.setOfflineState(false);
      await forms().deleteInspectionForm(2001, 7201);
      storage.setOfflineState(true);
      // The deletion waits on the device and is refused when it is sent. The place still exists on
      // the server, so it must not be hidden as if it were deleted.
      await server.fail(`${places}/7201`, { status: 403, body: { message: '没有权限' } });
      expect(await sendAll()).toMatchObject([{ errorMsg: '没有权限' }]);
    },
    { id: 7201 },
  ],
])('a place stays in the list of the server if %s', async (_what, change, listed) => {
  await inspector();
  const section = `${places}?segmentId=1&typeId=71`;
  const other = { typeId: 71, segmentId: 1, segmentName: '一标段', building: '1号楼', position: '夹层' };
  await forms().addInspectionForm(2001, other);
  await read('/statistic/inspection/types/71/procedures');
  await rows(section);
  await read(`${places}/7201`);
  await change();
  expect(await rows(section)).toMatchObject([listed, { position: '夹层' }]);
});

test('all checks that the user has sent since a place was opened are shown without a network', async () => {
  const kind = kinds.place as Kind;
  await kind.login();
  await ways.page?.('place', kind);
  await read(`${places}/7201`);
  // Two checks of one item each, with a list loaded after each one. A newer time in the list must
  // not drop the checks, since the list does not contain them.
  for (const itemId of [7112, 7113]) {
    const one = { ...check(), checkedProcedureItems: [{ itemId, itemName: '' }], description: `${itemId}` };
    await forms().submitInspectionFormRecords(2001, 7201, one);
    await client.requestJSON(kind.open, {});
    await rows(kind.open);
  }
  isLost = true;
  const detail = await read<{ procedures: { records: object[] }[] }>(`${places}/7201`);
  expect(detail?.procedures[0]?.records).toMatchObject([{}, { description: '7112' }, { description: '7113' }]);
});

test('downloaded measurements have the standards of their items, each requested once', async () => {
  await inspector();
  const standards = async () => (await server.requests()).flatMap(({ path }) => path.match(/Dict\/items\/\d+/) ?? []);
  await download('measurement' as 'quality', { qcState: ['unreviewed'] });
  const asked = (await standards()).map(String);
  // Compares the requests with the same ones without duplicates, so an item that occurs in several
  // measurements must have been asked for only once.
  expect(asked).toEqual([...new Set(asked)]);
  storage.setOfflineState(false);
  client = restart();
  const [bill] = await rows('/measurement/2001/measurementInventory/all?page=0&size=10');
  const { inspectionInfo } = Object(await read(`/measurement/2001/measurementInventory/${bill?.id}/detail`));
  const { itemId, standard } = inspectionInfo.items[0];
  expect(await read(`/measurement/measurementDict/items/${itemId}`)).toMatchObject({ id: itemId, standard });
});

test('a measurement whose items are null is downloaded, too', async () => {
  await inspector();
  const path = '/measurement/2001/measurementInventory/all?page=0&size=10&qcState=unreviewed';
  const [bill] = await rows(path);
  const detail = { inspectionInfo: { ...bill, items: null }, progressInfos: null };
  await server.fail(`/measurement/2001/measurementInventory/${bill?.id}/detail`, { status: 200, body: detail });
  await download('measurement' as 'quality', { qcState: ['unreviewed'] });
  const { BillStore } = require('../downloads/BillStore') as typeof import('../downloads/BillStore');
  expect(await new BillStore().find('measurement', bill?.id ?? 0)).toMatchObject({ id: bill?.id });
});

test('readings of a draft stay if the network is lost after its list has loaded, but before its page has', async () => {
  await inspector();
  const list = '/measurement/2001/measurementInventory/all?page=0&size=10&qcState=staged';
  const id = (await rows(list))[0]?.id ?? 0;
  const detail = `/measurement/2001/measurementInventory/${id}/detail`;
  const { inspectionInfo } = Object(await read(detail));
  await server.loseReply(detail, { always: true });
  const { itemId, itemName } = inspectionInfo.items[0];
  const record = { itemId, itemName, isOk: false, measurementRecords: [{ isOk: false }] };
  await bills().editSaveMeasurementInspection(2001, id, { records: [record] });
  // The list returns the draft with a newer time but without readings. If the device took over
  // that time, the reading just sent would seem to be contained in its copy and would be lost, so
  // a draft keeps the time of its readings.
  await rows(list);
  await client.keepRenewing();
  isLost = true;
  expect(Object(await read(detail)).inspectionInfo.items[0]).toMatchObject(record);
});

test('a reviewed measurement is listed without a network with its latest results, also after its page was opened', async () => {
  await inspector();
  const ask = await server.as('zhangjian');
  const list = '/measurement/2001/measurementInventory/all?page=0&size=30';
  const bill = (await rows(`${list}&qcState=unreviewed`))[0] as unknown as { id: number; items: { itemId: number }[] };
  const records = bill.items.map((item) => ({ ...item, isOk: true, measurementRecords: [] }));
  const body = { baseInfo: { inspectionId: bill.id }, stateInfo: { isOk: true }, records };
  expect((await ask('/measurement/2001/measurementReviews/commit', { method: 'POST', body })).status).toBe(200);
  const results = async () =>
    (await rows(list)).flatMap((row) =>
      row.id === bill.id ? Object(row).items.map(({ isOk }: { isOk: boolean }) => isOk) : [],
    );
  const passed = records.map(() => true);
  expect(await results()).toEqual(passed);
  const detail = `/measurement/2001/measurementInventory/${bill.id}/detail`;
  // The page goes on showing the readings as they were measured, while the list has the results of
  // the review. The device has to keep the two apart, so that neither replaces the other when the
  // network is lost.
  expect(await read(detail)).toMatchObject({ inspectionInfo: { items: [{ isOk: false }] } });
  await isKnown(detail);
  isLost = true;
  expect(await results()).toEqual(passed);
  expect(await read(detail)).toMatchObject({ inspectionInfo: { items: [{ isOk: false }] } });
});

test('a patrol that the user has only saved does not count as submitted if the network is lost before its list loads', async () => {
  await inspector();
  const { open } = kinds.patrol as Kind;
  const list = open.replace('&qcState=unrectified&sources=REVIEWER', '');
  await rows(list);
  const body = { description: '草稿', needRectification: true, qcState: 'staged' };
  const waiting = { dataType: 'projectInspection', taskName: '', title: '', content: '' };
  await bills().writeBill(patrol.replace('/7001', ''), { method: 'POST', body, proof: 'id', waiting });
  isLost = true;
  // No list has been loaded since the patrol was saved, so its state can come only from what the
  // user sent. It has to stay `staged`.
  expect(await rows(list)).toContainEqual(expect.objectContaining({ description: '草稿', qcState: 'staged' }));
});

test('a check stays if the network is lost after the list of places has loaded, but before the page of its place has', async () => {
  await inspector();
  const list = `${places}?segmentId=1&typeId=71`;
  await rows(list);
  await read('/statistic/inspection/types/71/procedures');
  await read(`${places}/7201`);
  await server.loseReply(`${places}/7201`, { always: true });
  await forms().submitInspectionFormRecords(2001, 7201, check());
  await rows(list);
  await client.keepRenewing();
  isLost = true;
  const records = [{}, { description: '符合要求' }];
  // The empty object stands for the record that was there before, and the check must follow it.
  // The other two procedures only have to exist.
  expect(await read(`${places}/7201`)).toMatchObject({ procedures: [{ records }, {}, {}] });
});
