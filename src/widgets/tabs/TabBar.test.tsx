import { render, screen, userEvent } from '@testing-library/react-native';
import { SafeAreaProvider } from 'react-native-safe-area-context';
import { FilterPaneView } from '../FilterPaneView';
import { OverlayHost } from '../overlay';
import { TabBar } from './TabBar';
import { badgeCount } from './tabItem';

beforeEach(() => jest.useFakeTimers());
afterEach(() => jest.useRealTimers());

test.each([
  { title: 'texts and numbers', data: { badgeData: { a: '3', b: 4 } }, count: 7 },
  { title: 'what is no number', data: { badgeData: { a: '无', b: 0 } }, count: 0 },
  { title: 'numbers beside an empty record', data: { badgeData: null, a: 5 }, count: 5 },
  { title: 'numbers without a record', data: { a: 5 }, count: 0 },
])('the badge counts $title', ({ data, count }) => {
  expect(badgeCount(['a', 'b'], data)).toBe(count);
});

test('a tab with a filter becomes active once the filter is confirmed', async () => {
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
  const tab = () => screen.getByRole('tab', { name: '筛选' });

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
