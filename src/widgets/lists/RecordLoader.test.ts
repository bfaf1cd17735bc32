/*
 * Checks `RecordLoader` without a view: which pages it asks for, and what its state holds after
 * each reply. `open` gives a loader whose requests stay pending until the test answers them, in
 * whatever order it likes. That makes overlapping requests and late replies repeatable. Most tests
 * start a load, answer it by its index and compare the records and the flags.
 */
import { type RecordAnswer, RecordLoader } from './RecordLoader';

interface Bill {
  id: number;
}

/** Lets the test decide when each load is answered. */
function open() {
  // One entry for each call of `load`, in the order of the calls. The index is therefore not the
  // page number: a reload adds new entries for page 0 and those after it.
  const answers: { page: number; send: (answer: RecordAnswer<Bill>) => void; refuse: () => void }[] = [];
  const load = (page: number) =>
    new Promise<RecordAnswer<Bill>>((resolve, reject) => {
      // A promise runs this function at once, so the entry exists as soon as `load` has been
      // called.
      answers.push({ page, send: resolve, refuse: () => reject(new Error('拒绝')) });
    });
  const loader = new RecordLoader<Bill>({ load, keyOf: ({ id }) => String(id) }, () => undefined);
  const answer = async (index: number, how: RecordAnswer<Bill> | 'refuse') => {
    if (how === 'refuse') answers[index]?.refuse();
    else answers[index]?.send(how);
    // Promise callbacks run before setImmediate, so the loader has dealt with the reply when
    // `answer` returns.
    await new Promise(setImmediate);
  };
  return { loader, answers, answer, ids: () => loader.state.records.map(({ id }) => id) };
}

const bills = (...ids: number[]): Bill[] => ids.map((id) => ({ id }));

// A reply may be a plain array or a page with `content`. A plain array counts as complete, while a
// page tells by `last` or `totalPages` whether more follow.
test.each<[string, RecordAnswer<Bill>, number[], boolean]>([
  ['a whole list', bills(1, 2), [1, 2], false],
  ['a page with others behind it', { content: bills(1), last: false }, [1], true],
  ['the last page', { content: bills(1), last: true }, [1], false],
  ['one page of two by number', { content: bills(1), totalPages: 2 }, [1], true],
  ['an only page by number', { content: bills(1), totalPages: 1 }, [1], false],
  ['a page without records', { content: null, last: true }, [], false],
])('%s', async (_what, reply, ids, hasMore) => {
  const list = open();
  void list.loader.start();
  await list.answer(0, reply);
  expect(list.ids()).toEqual(ids);
  expect(list.loader.state).toMatchObject({ hasMore, page: 1 });
  expect(list.loader.state.loading).toBeUndefined();
});

// Only the third request counts. The reply to the second comes too early and leaves the list
// loading, and the refusal of the first comes too late to set an error.
test('replies to earlier requests are ignored, whether they arrive before or after the newest one', async () => {
  const list = open();
  void list.loader.start();
  void list.loader.start();
  void list.loader.start();
  await list.answer(1, bills(2));
  expect(list.loader.state).toMatchObject({ records: [], loading: 0 });
  await list.answer(2, bills(3));
  await list.answer(0, 'refuse');
  expect(list.ids()).toEqual([3]);
  expect(list.loader.state.error).toBeUndefined();
});

test('only one page loads at a time, and a record that has moved to the next page is shown once', async () => {
  const list = open();
  void list.loader.start();
  await list.answer(0, { content: bills(9, 8), last: false });
  void list.loader.loadMore();
  void list.loader.loadMore();
  // The second call had no effect, because page 1 was still loading.
  expect(list.answers.map(({ page }) => page)).toEqual([0, 1]);
  // A new bill was added at the top meanwhile.
  await list.answer(1, { content: bills(8, 7), last: true });
  // Bill 8 came with both pages but appears once, at its first place.
  expect(list.ids()).toEqual([9, 8, 7]);
  void list.loader.loadMore();
  expect(list.answers).toHaveLength(2);
});

// `failed` holds the number of the page that failed. Until `retry` asks for that page again,
// `loadMore` does nothing, so reaching the end of the list does not repeat the request.
test('if a page fails, the rows stay and the list waits for the user', async () => {
  const list = open();
  void list.loader.start();
  await list.answer(0, { content: bills(1), last: false });
  void list.loader.loadMore();
  await list.answer(1, 'refuse');
  expect(list.loader.state).toMatchObject({ records: bills(1), failed: 1, hasMore: true });
  void list.loader.loadMore();
  expect(list.answers).toHaveLength(2);
  void list.loader.retry();
  expect(list.answers[2]?.page).toBe(1);
  await list.answer(2, { content: bills(2), last: true });
  expect(list.ids()).toEqual([1, 2]);
  expect(list.loader.state.error).toBeUndefined();
});

test('a reload loads all pages that were shown, so that the user keeps the scroll position', async () => {
  const list = open();
  void list.loader.start();
  await list.answer(0, { content: bills(5, 4), last: false });
  void list.loader.loadMore();
  await list.answer(1, { content: bills(3, 2), last: false });
  // The fourth bill was deleted.
  void list.loader.start(true);
  await list.answer(2, { content: bills(5, 3), last: false });
  // The first page alone changes nothing on the screen. The old rows are replaced only when both
  // pages have arrived.
  expect(list.ids()).toEqual([5, 4, 3, 2]);
  await list.answer(3, { content: bills(2, 1), last: false });
  expect(list.ids()).toEqual([5, 3, 2, 1]);
  expect(list.answers.map(({ page }) => page)).toEqual([0, 1, 0, 1]);
  expect(list.loader.state).toMatchObject({ page: 2, hasMore: true });
});

// `start(true)` keeps `page` at 1 while loading, but a plain `start()` sets it back to 0.
// `RecordList` shows its refresh indicator only if `page` is above 0.
test('a loaded list stays loaded during a reload, even if it was empty', async () => {
  const list = open();
  void list.loader.start();
  await list.answer(0, []);
  void list.loader.start(true);
  expect(list.loader.state).toMatchObject({ page: 1, loading: 0 });
  void list.loader.start();
  expect(list.loader.state).toMatchObject({ page: 0, loading: 0 });
});

test('an empty list whose reload fails is no longer loaded, so that its view shows the failure', async () => {
  const list = open();
  void list.loader.start();
  await list.answer(0, []);
  void list.loader.start(true);
  await list.answer(1, 'refuse');
  expect(list.loader.state).toMatchObject({ page: 0, failed: 0, error: new Error('拒绝') });
});

// The clock stands at 1 during the first two reloads, and bill 2 keeps its place although the
// replies lack it. At 5000 the next reload drops it.
test('a row whose record is sent on stays in place during the reload that follows', async () => {
  const now = jest.spyOn(Date, 'now').mockReturnValue(1);
  const list = open();
  void list.loader.start();
  await list.answer(0, bills(1, 2, 3));
  const [, second] = list.loader.state.records;
  // The row is taken hold of before the reload, but its new state is shown only after the reply
  // without it.
  const row = second && list.loader.keep(second);
  void list.loader.start(true);
  await list.answer(1, bills(1, 3));
  row?.show({ state: 'sent' });
  expect(list.loader.state.records).toEqual([{ id: 1 }, { id: 2, state: 'sent' }, { id: 3 }]);
  // The reload may also begin right after the change is shown.
  void list.loader.start(true);
  await list.answer(2, bills(1, 3));
  expect(list.ids()).toEqual([1, 2, 3]);
  now.mockReturnValue(5000);
  void list.loader.start(true);
  await list.answer(3, bills(1, 3));
  expect(list.ids()).toEqual([1, 3]);
  now.mockRestore();
});

test('if the connection is lost, a second attempt reads from the device', async () => {
  const load = jest.fn<Promise<Bill[]>, []>().mockResolvedValue(bills(1));
  // Applies to the first call only; later calls get the list. One `start` is enough, so the loader
  // makes the second attempt itself.
  load.mockRejectedValueOnce(Object.assign(new Error('没有网络'), { OffNetWork: true }));
  const loader = new RecordLoader<Bill>({ load, keyOf: ({ id }) => String(id) }, () => undefined);
  await loader.start();
  expect(loader.state.records).toEqual(bills(1));
});

test('a missing reply is a failure, and a failed reload keeps the rows and the page number', async () => {
  const list = open();
  void list.loader.start();
  // An undefined reply counts as a failure of page 0, unlike an empty array, which is a loaded
  // list without rows.
  await list.answer(0, undefined);
  expect(list.loader.state).toMatchObject({ failed: 0, records: [] });
  void list.loader.retry();
  await list.answer(1, { content: bills(1), last: false });
  void list.loader.start(true);
  await list.answer(2, 'refuse');
  expect(list.loader.state).toMatchObject({ records: bills(1), failed: 0, page: 1, hasMore: true });
});
