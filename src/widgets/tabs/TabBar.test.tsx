/*
 * Tests the tab bar together with its badge counts and filters. The cases go from the pure
 * counting function, through removing single filters from a tab, to a whole pass through the
 * filter pane, which opens in the overlay host.
 */
import { render, screen, userEvent } from '@testing-library/react-native';
import { SafeAreaProvider } from 'react-native-safe-area-context';
import { FilterPaneView } from '../filter/FilterPaneView';
import { OverlayHost } from '../overlay';
import { ChosenFilters } from './ChosenFilters';
import { TabBar } from './TabBar';
import { badgeCount, setFilter, type TabItem } from './tabItem';

// The simulated user gets `advanceTimers` in each test, because its pauses would otherwise wait
// forever on the fake clock.
beforeEach(() => jest.useFakeTimers());
afterEach(() => jest.useRealTimers());

// The texts and numbers '3' and 4 add up to 7, and a text that is no number counts as 0. The last
// two cases differ only in the key `badgeData`: if it is there but null, the numbers beside it
// count.
test.each([
  { title: 'texts and numbers', data: { badgeData: { a: '3', b: 4 } }, count: 7 },
  { title: 'what is no number', data: { badgeData: { a: '无', b: 0 } }, count: 0 },
  { title: 'numbers beside an empty record', data: { badgeData: null, a: 5 }, count: 5 },
  { title: 'numbers without a record', data: { a: 5 }, count: 0 },
])('the badge counts $title', ({ data, count }) => {
  expect(badgeCount(['a', 'b'], data)).toBe(count);
});

test('the active filters of a list are shown and can be removed one by one', async () => {
  // Local midnight on 1 January, as months count from 0. The label below expects the same day.
  const from = new Date(2027, 0, 1).getTime();
  const range = FilterPaneView.templateData.gtDateRangData;
  if (range.items) range.items[0].value = from;
  // The values are the positions 0 to 2, and all but the first are selected.
  const states = ['待整改', '待复查', '已关闭'].map((name, value) => ({ name, value, selected: value > 0 }));
  const tab: TabItem = {};
  setFilter(tab, {
    groups: [
      { key: 'qcState', items: states },
      { keys: ['startDate', 'endDate'], items: [range] },
    ],
  });
  const user = userEvent.setup({ advanceTimers: jest.advanceTimersByTime });
  // `setFilter` changes the tab object in place, which React does not notice, so `onChange` has to
  // render again.
  const view = render(
    <ChosenFilters tab={tab} onChange={() => view.rerender(<ChosenFilters tab={tab} onChange={jest.fn()} />)} />,
  );
  expect(screen.getAllByRole('button').map(({ props }) => props.accessibilityLabel)).toEqual([
    '删除 待复查',
    '删除 已关闭',
    '删除 2027-01-01 起',
  ]);
  await user.press(screen.getByRole('button', { name: '删除 待复查' }));
  // Value 1 is gone, 2 remains, and the open range gives only its start.
  expect(tab.filterInfo?.values).toEqual({ qcState: [2], startDate: from });
  expect(screen.queryByText('待复查')).toBeNull();
});

test('a tab with a filter becomes active when the filter is confirmed', async () => {
  const { gtGroupData, gtItemData } = FilterPaneView.templateData;
  const items = [{ ...gtItemData, name: '待整改', value: 'unrectified' }];
  const filterInfo = { groups: [{ ...gtGroupData, name: '状态', key: 'qcState', items }] };
  const tabs = [{ title: '全部' }, { title: '筛选', config: { filterInfo } }];
  const onTabChange = jest.fn();
  const user = userEvent.setup({ advanceTimers: jest.advanceTimersByTime });
  const metrics = { frame: { x: 0, y: 0, width: 390, height: 844 }, insets: { top: 0, left: 0, right: 0, bottom: 0 } };
  render(
    <SafeAreaProvider initialMetrics={metrics}>
      <TabBar tabs={tabs} onTabChange={onTabChange} />
      <OverlayHost />
    </SafeAreaProvider>,
  );
  // A function, so that each check looks up the tab as it is now.
  const tab = () => screen.getByRole('tab', { name: '筛选' });

  // Closing the pane without confirming must neither select the tab nor report a change.
  await user.press(tab());
  await user.press(screen.getByRole('button', { name: '关闭' }));
  expect(tab()).not.toBeSelected();
  expect(onTabChange).not.toHaveBeenCalled();

  await user.press(tab());
  await user.press(screen.getByRole('checkbox', { name: '待整改' }));
  await user.press(screen.getByRole('button', { name: '确定' }));
  expect(tab()).toBeSelected();
  expect(onTabChange).toHaveBeenCalledWith(
    expect.objectContaining({
      filterInfo: expect.objectContaining({ hasChange: true, values: { qcState: ['unrectified'] } }),
    }),
    1,
  );
});
