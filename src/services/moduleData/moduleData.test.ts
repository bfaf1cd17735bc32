/*
 * Runs the module data actions against a local server through a small redux store, from paged
 * lists to forms and deletions. Server and client modules are created once and shared, while the
 * session and the store are renewed before each test. A test plans a failure or a delay on the
 * server, dispatches an action, and then reads the store's slice, the callback's arguments or the
 * server's log of requests.
 */
import { applyMiddleware, combineReducers, legacy_createStore } from 'redux';
import { thunk } from 'redux-thunk';
import type { AppDispatch, AppState } from '#/core/state';
import { startServerForClient } from '#/transport/testing/localServer';

/**
 * The modules are required inside a function so that they are evaluated only after
 * `startServerForClient` has finished. The imports from `#/core/state` above are types alone and
 * load nothing.
 */
const load = () => ({
  ...(require('#/core/session') as typeof import('#/core/session')),
  ...(require('#/core/state') as typeof import('#/core/state')),
  ...(require('#/platform/events') as typeof import('#/platform/events')),
  ...(require('#/services/session/login') as typeof import('#/services/session/login')),
  ...(require('#/services/tenant') as typeof import('#/services/tenant')),
  ...(require('#/widgets/overlay/Toast') as typeof import('#/widgets/overlay/Toast')),
  ...(require('.') as typeof import('.')),
});

let server: Awaited<ReturnType<typeof startServerForClient>>;
let client: ReturnType<typeof load>;
let store: ReturnType<typeof makeStore>;

/**
 * Reads `client` when called, so it must not run before `beforeAll` has filled it. Only the module
 * data reducer is mounted, which is why `list` needs a cast to `AppState`.
 */
const makeStore = () =>
  legacy_createStore(
    combineReducers({ moduleDataReducer: client.moduleDataReducer }),
    applyMiddleware<AppDispatch>(thunk),
  );

beforeAll(async () => {
  server = await startServerForClient();
  client = load();
});
afterAll(() => {
  client.Toast.hide();
  return server.close();
});
// The session is opened anew each time because tests change it: the upload test ends with the
// token of `ligong`, and the next test needs `zhanggong` again.
beforeEach(async () => {
  await server.reset();
  client.storage.resetStorageData();
  await client.openSession('zhanggong', await server.login('zhanggong'));
  await client.changeTenantAndProject('101', '2001', true);
  store = makeStore();
});

const messages = '/message/messages';
const slice = () => store.getState().moduleDataReducer;
const list = () => client.listOf(store.getState() as AppState, 'list');
/**
 * Joins the keys of all loaded pages into one array. A cleared list has no `dataArray` and also
 * gives an empty array.
 */
const rows = () => (list().dataArray ?? []).flatMap(({ data }) => data.map(({ key }) => key));
/**
 * Hands over the pages held at the moment of the call. `params` is spread last, so a test may
 * replace the size of 5 or add a filter.
 */
const fetchPage = (page: number, params = {}) =>
  store.dispatch(
    client.fetchData(
      { baseUrl: messages, key: 'list', page, dataArray: list().dataArray },
      { page, size: 5, ...params },
    ),
  );

test('further pages are appended until the last one', async () => {
  const ask = await server.as('zhanggong');
  const { length } = (await ask(`${messages}?size=100`)).json<{ content: object[] }>().content;
  // Rounding up makes three pages enough for all records: 10 messages give a size of 4 and pages
  // of 4, 4 and 2.
  const third = { size: Math.ceil(length / 3) };
  await fetchPage(0, third);
  // `page` holds the page to ask for next, so it is 1 once page 0 has arrived.
  expect(list()).toMatchObject({ page: 1, hasMore: true });
  await fetchPage(1, third);
  await fetchPage(2, third);
  expect(rows()).toHaveLength(length);
  // The length alone would not reveal a page that was appended twice in place of another; the set
  // does.
  expect(new Set(rows()).size).toBe(length);
  expect(list()).toMatchObject({ page: 3, hasMore: false });
  // Loading the first page again also loads the others.
  await fetchPage(0, third);
  expect(rows()).toHaveLength(length);
});

test('a page may carry other data beside its records, or stand in a record itself', async () => {
  const content = [{ id: 7 }];
  for (const body of [{ content, data: { total: 1 } }, { data: { content } }]) {
    // With status 200, the planned answer is not an error but a fixed body. The numeric id 7 comes
    // back as the key '7'.
    await server.fail(messages, { status: 200, body });
    await fetchPage(0);
    expect(rows()).toEqual(['7']);
  }
});

test('a failed page keeps the list; a new query clears it at once and replaces the one that still loads', async () => {
  await fetchPage(0);
  await server.fail(messages);
  await fetchPage(1);
  expect(rows()).toHaveLength(5);
  expect(slice().error.list).toMatchObject({ error: { response: { status: 500 } } });

  await server.delay(messages, 300);
  // Not awaited, so that the next two lines see the state right after the dispatch, before a reply
  // can arrive. Clearing the list must therefore happen synchronously.
  const late = fetchPage(0, { isRead: true });
  expect(rows()).toEqual([]);
  expect(slice().isLoading.list).toBe(true);
  await fetchPage(0, { isRead: false });
  // The older request must settle before the rows are counted; otherwise its reply could still
  // overwrite them unnoticed.
  await late;
  expect(rows()).toHaveLength(2);

  // Records of another project stay hidden while the rights in this one load, and also if they fail to load.
  const prepare = () => Promise.reject(new Error('rights'));
  const refused = store.dispatch(client.fetchData({ baseUrl: messages, key: 'list', prepare }, { deptId: 2002 }));
  expect([rows(), slice().isLoading.list]).toEqual([[], true]);
  await refused;
  expect([rows(), slice().error.list]).toEqual([[], { error: new Error('rights') }]);
});

test('a reply that arrives after the data was cleared is ignored', async () => {
  const load = fetchPage(0);
  // Clears the whole slice, including the loading mark that `beginLoad` checks before it accepts a
  // reply.
  store.dispatch(client.initData());
  await load;
  expect(slice().data).toEqual({});
});

const floors = '/pmbasic/projects/{projectId}/buildings/{buildingId}/floors';
const building = { projectId: '2001', buildingId: 11 };
/**
 * Always passes a callback, so `commitData` reports to it and neither shows the error itself nor
 * navigates back.
 */
const commit = (callback: () => void, data: Record<string, unknown> = { name: '屋面' }) =>
  store.dispatch(client.commitData(floors, building, data, callback));

test('a form is sent once and refreshes its lists, and a refusal changes nothing', async () => {
  const heard = jest.fn();
  // One mock listens to both events, so a single successful commit counts as two calls.
  const ends = [client.on('MY_TO_DO_LIST', heard), client.on('TASK_APPROVAL_LIST_MAIN', heard)];
  const done = jest.fn();

  await server.fail('/pmbasic/projects/:projectId/buildings/:buildingId/floors', { method: 'POST', status: 403 });
  await commit(done);
  expect(done).toHaveBeenLastCalledWith(null, false, expect.objectContaining({ response: expect.anything() }));
  expect(heard).not.toHaveBeenCalled();
  // The update mark is written only after the server has accepted the form, so a refusal leaves it
  // unset.
  expect(slice().data[client.moduleUpdateKey]).toBeUndefined();

  await commit(done);
  // The form had no `files` field; `commitData` sends an empty array in that case.
  expect(done).toHaveBeenLastCalledWith(expect.objectContaining({ name: '屋面', files: [] }), true);
  expect(heard).toHaveBeenCalledTimes(2);
  expect(slice().data[client.moduleUpdateKey]).toEqual(expect.any(Number));
  // The client outlives the test, so its listeners are removed here.
  for (const end of ends) end();
});

test('a form whose photos are still being uploaded is not sent under the name of the next user', async () => {
  // Holds the upload back long enough for the token to change in between. `commitData` notes the
  // present place before it uploads and checks it again before it sends the form.
  await server.delay('/kelvo/attachment/operationCode', 300);
  const done = jest.fn();
  const photo = { name: '护栏.jpg', length: 3, file: new Blob(['jpg']), randomKey: 'photo' };
  const sending = commit(done, { name: '屋面', files: [photo] });
  client.storage.saveLoginToken(await server.login('ligong'), '9041');
  await sending;
  expect(done).toHaveBeenCalledWith(null, false, expect.anything());
  expect((await server.requests()).filter(({ path }) => path.endsWith('/floors'))).toEqual([]);
});

test('a deletion is marked differently from a change, and refreshes the to-dos', async () => {
  const [done, heard] = [jest.fn(), jest.fn()];
  const end = client.on('MY_TO_DO_LIST', heard);
  const remove = (key: string) =>
    store.dispatch(client.deleteData(key, `${floors}?ids={id}`, { ...building, id: 111 }, done));
  await remove(client.moduleUpdateKey);
  end();
  expect(done).toHaveBeenCalledTimes(1);
  expect(heard).toHaveBeenCalledTimes(1);
  // A deletion leaves a text such as D1700000000000, while a change leaves a plain number; pages
  // tell the two apart by this.
  expect(slice().data[client.moduleUpdateKey]).toMatch(/^D\d+$/);
  expect((await server.requests()).at(-1)).toMatchObject({ method: 'DELETE' });
});
