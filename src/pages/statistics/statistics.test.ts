/*
 * Runs the statistics actions against a local server and a real store, and checks what ends up in
 * the charts. Before each test the server is reset, a user logs in, a project is chosen and a new
 * store is made, so no test depends on another. The tests cover the numbers in the charts, the
 * firm kept by a chart, replies that arrive late, and replies that are invalid or incomplete.
 */
import { applyMiddleware, combineReducers, legacy_createStore } from 'redux';
import { thunk } from 'redux-thunk';
import { clientAndServer } from '#/transport/testing/localServer';
import { looks } from '../../../viewers/charts/looks';
import { charts, chartTypesOf, type StatisticsType } from './charts/charts';

const load = () => ({
  ...(require('#/core/session') as typeof import('#/core/session')),
  ...(require('#/core/date') as typeof import('#/core/date')),
  ...(require('#/services/quality/api') as typeof import('#/services/quality/api')),
  ...(require('#/services/safety/api') as typeof import('#/services/safety/api')),
  ...(require('./actions') as typeof import('./actions')),
  ...(require('./charts/loadChart') as typeof import('./charts/loadChart')),
  ...(require('./charts/filterOfEntry') as typeof import('./charts/filterOfEntry')),
  ...(require('./state') as typeof import('./state')),
});
const { server, client } = clientAndServer(load);

/**
 * The store holds only the statistics. The cast gives it the types of the whole app, which the
 * actions expect.
 */
const makeStore = () =>
  legacy_createStore(combineReducers({ statisticsRoot: client.statisticsRoot }), applyMiddleware(thunk)) as unknown as {
    dispatch: import('#/core/state').AppDispatch;
    getState: () => import('#/core/state').AppState;
  };
let store: ReturnType<typeof makeStore>;

beforeEach(async () => {
  await server.reset();
  // Delays and failures set up by one test must not reach the next.
  await server.clearFaults();
  client.storage.saveLoginToken(await server.login('zhangjian'), '9031');
  client.storage.saveLastTenant('101');
  client.storage.saveProject('2001', '滨江花园一期');
  store = makeStore();
});

/**
 * Both ends count, so -29 to today makes 30 days.
 */
const month = () => [client.getDay(-29), client.getDay()] as const;
const recordOf = (type: StatisticsType, chartType: string) =>
  client.recordIn(store.getState().statisticsRoot[client.slices[type]], chartType);

test.each<[StatisticsType, string | undefined]>([
  ['quality', undefined],
  ['quality', 'acceptance'],
  ['safety', undefined],
  ['safety', 'inspection'],
])('each number in the %s charts matches the bills behind it (%s)', async (type, inspectionType) => {
  const { list } = type === 'quality' ? client.qualityRequests : client.safetyRequests;
  await store.dispatch(client.loadAllStatisticsData(type, ...month(), inspectionType));
  for (const chartType of chartTypesOf(type)) {
    const record = recordOf(type, chartType);
    // A missing chart must fail here. Skipped, it would look like a chart whose numbers all match.
    if (!record) throw new Error(`no chart ${chartType}`);
    // An entry can have several links, each with its own count. An entry without an id is looked
    // up under firm '0'.
    const links = record.data.flatMap((entry) =>
      looks[charts[chartType].look].linksOf(entry).map((link) => ({ ...link, firm: entry.id ?? '0' })),
    );
    const listed = await Promise.all(
      links.map(async ({ data, firm }) => {
        // Uses the same filter that a tap on the chart would use, so the test covers the way from
        // a number to its list.
        const reply = await list('2001', 0, 500, client.filterOfEntry(record, data, firm));
        return reply?.data.content?.length;
      }),
    );
    // The type of chart leads both arrays, so a failure shows which chart is wrong.
    expect([chartType, ...listed]).toEqual([chartType, ...links.map(({ count }) => count)]);
    // Concealed work is neither rectified nor dangerous, so its charts may be empty.
    if (!inspectionType) expect(links.some(({ count }) => count > 0)).toBe(true);
  }
});

test('a chart keeps its firm when the dates change, and the others have none', async () => {
  const [trend = '', status = ''] = chartTypesOf('quality');
  await store.dispatch(client.loadAllStatisticsData('quality', ...month()));
  await store.dispatch(client.loadSingleStatisticsData('quality', ...month(), undefined, trend, 200));
  // No firm is passed here, so the 200 expected below can only come from the chart that was loaded
  // for that firm before.
  await store.dispatch(client.loadAllStatisticsData('quality', client.getDay(-6), client.getDay()));
  const firms = [trend, status].map((chartType) => recordOf('quality', chartType)?.constructionCompanyId);
  expect(firms).toEqual([200, undefined]);
});

test('a late reply does not hide that the newest load has failed', async () => {
  const ask = (first: string) => store.dispatch(client.loadAllStatisticsData('safety', first, client.getDay()));
  const loadChart = jest.spyOn(require('./charts/loadChart') as typeof import('./charts/loadChart'), 'loadChart');
  // A placeholder until the promise below is created. Its executor runs at once and puts the real
  // resolver here.
  let answer = (): void => undefined;
  const wait = new Promise<void>((done) => (answer = done));
  loadChart.mockImplementation(() => wait.then(() => ({ success: true, data: '{}' })));
  const late = ask(client.getDay(-6));
  // Calls made from here on fail at once, while those already made by the first load stay pending
  // until `answer` runs.
  loadChart.mockResolvedValue({ success: false, data: '' });
  const newest = ask(client.getDay());
  expect(await newest).toBe(false);
  answer();
  // The late load may report false or nothing, but not success, although its own replies
  // succeeded.
  expect(await late).not.toBe(true);
  loadChart.mockRestore();
});

test('a late reply does not replace newer data, and is ignored after the page has closed', async () => {
  const [trend = ''] = chartTypesOf('safety');
  const today = client.getDay();
  const ask = (first: string) =>
    store.dispatch(client.loadSingleStatisticsData('safety', first, today, undefined, trend));
  // The delay lets the request for seven days finish after the one for today, though it was sent
  // first.
  await server.delay('/safety/2001/stats/lurkingPerilTrend', 300);
  const late = ask(client.getDay(-6));
  await ask(today);
  await late;
  // A range of one day gives one entry. More would mean that the late reply for seven days had
  // replaced it.
  expect(recordOf('safety', trend)?.data).toHaveLength(1);

  const last = [ask(today), store.dispatch(client.loadSupporters('safety'))];
  // Closes the page while both requests are still under way, so their replies arrive afterwards
  // and must leave both slices empty.
  store.dispatch(client.closeStatistics());
  await Promise.all(last);
  expect(store.getState().statisticsRoot).toEqual({ qualityStatistics: {}, safetyStatistics: {} });
});

test('an invalid reply leaves the chart unchanged, and missing values of an entry get a default', async () => {
  jest.spyOn(console, 'error').mockImplementation();
  const [trend = ''] = chartTypesOf('quality');
  const ask = () => client.loadChart('quality', ...month(), undefined, trend);
  const answer = (body: unknown) => server.fail('/quality/2001/stats/flawTrend', { status: 200, body });
  // The body must be a list. An object counts as a failure even with status 200.
  await answer({});
  expect((await ask()).success).toBe(false);
  await answer([{ name: null, count: null }]);
  expect(JSON.parse((await ask()).data).data).toEqual([{ name: '未填写', count: 0 }]);
});

// Shares are not simply rounded: 1442 of 1443 is 99.9% but shows 99%, and 1 of 300 is 0.3% but
// shows 1%. So 0% and 100% appear only when they are exact.
test.each([
  [1442, 1443, '99%'],
  [1, 300, '1%'],
  [0, 300, '0%'],
  [300, 300, '100%'],
])('%d of %d in time are %s', (timely, count, share) => {
  expect(looks.rates.nameOf?.({ name: '建工一公司', count, timely })).toBe(`建工一公司 ${share}`);
});
