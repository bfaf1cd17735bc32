/*
 * Makes choices in a filter pane as a user would and compares the resulting request. Each case
 * builds its own pane, because `press` and `pick` write into its items.
 */
import { type FilterInfo, FilterPaneView } from '#/widgets/filter/FilterPaneView';
import { choice, filterOf, group, timeGroup, toListFilter } from './listFilter';

const pane = () =>
  filterOf(
    group('单据状态', 'qcState', choice('待整改', 'unrectified'), choice('已关闭', 'reviewed', { value2: 'closed' })),
    timeGroup(),
  );

/** The request for the choices in a filter pane. */
const ask = (choose: (info: FilterInfo) => void) => {
  const info = pane();
  choose(info);
  return toListFilter(FilterPaneView.convertFilterData(info));
};
const press =
  (...names: string[]) =>
  (info: FilterInfo) => {
    // Sets every item, so names that are not given are deselected, and `press()` clears the pane.
    for (const item of info.groups.flatMap(({ items }) => items)) item.selected = names.includes(item.name ?? '');
  };
const pick = (start: string | null, end: string | null) => (info: FilterInfo) => {
  const range = info.groups[1]?.items.find(({ items }) => items);
  // The time 15:30 must not show in the request, which has whole days.
  [start, end].forEach((day, index) => {
    const box = range?.items?.[index];
    if (box) box.value = day === null ? null : new Date(`${day}T15:30:00`).getTime();
  });
};

// With today fixed at 2 March 2026, the last three days include today and begin on 28 February. A
// range that ends on that day is sent with 1 March as `endDate`.
beforeAll(() => jest.useFakeTimers({ now: new Date('2026-03-02T10:00:00') }));
afterAll(() => jest.useRealTimers());

test.each<[string, (info: FilterInfo) => void, object]>([
  ['nothing', press(), {}],
  ['states, one of which has two codes', press('待整改', '已关闭'), { qcState: ['unrectified', 'reviewed', 'closed'] }],
  ['the last days, across the end of a month', press('近3天'), { startDate: '2026-02-28' }],
  ['all days', press('所有'), {}],
  ['one day', pick('2026-02-28', '2026-02-28'), { startDate: '2026-02-28', endDate: '2026-03-01' }],
  ['everything since a day', pick('2026-01-31', null), { startDate: '2026-01-31' }],
])('the list is asked for %s', (_name, choose, filter) => {
  expect(ask(choose)).toEqual(filter);
});
