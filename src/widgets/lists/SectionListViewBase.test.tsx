/*
 * Tests what the list base class shows while loading, with rows, without rows and after a failure,
 * and which page it asks for. The subclass below only records the requested pages, so no load
 * finishes by itself. Each test plays the part of the page around the list and passes the outcome
 * as props.
 */
import '#/platform/testing/browserStorage';
import { fireEvent, render, screen } from '@testing-library/react-native';
import { FlatList } from 'react-native';
import { AppText } from '../AppText';
import type { RowInfo } from './SectionedList';
import { SectionListViewBase } from './SectionListViewBase';

const fetchData = jest.fn();
beforeEach(() => fetchData.mockClear());

/** A list as features define it. */
class Bills extends SectionListViewBase<string> {
  override fetchData(page: number) {
    fetchData(page);
  }
  override renderItemView({ item }: RowInfo<string>) {
    return <AppText>{item}</AppText>;
  }
}

type Props = Partial<Bills['props']>;
const dataArray = [{ key: '2026-01-01', data: ['梁底露筋'] }];
const refused = (status: number, message?: string) => ({ error: { message, response: { status } } });

test.each<[string, Props, string]>([
  ['the first load shows nothing else', { isLoading: true, page: 0 }, '加载中...'],
  ['rows stay while the next page loads', { isLoading: true, page: 1, dataArray }, '梁底露筋'],
  ['rows stay when the next page fails', { isLoading: false, page: 1, dataArray, error: refused(500) }, '梁底露筋'],
  ['no records', { isLoading: false, dataArray: [] }, '暂无数据'],
  ['no right', { isLoading: false, error: refused(403) }, '您没有浏览权限，请联系管理员进行授权'],
  ['nothing there', { isLoading: false, error: refused(404, '项目已删除') }, '项目已删除'],
  ['any other failure', { isLoading: false, error: new Error('x') }, '加载失败'],
])('%s', (_what, props, text) => {
  render(<Bills {...props} />);
  expect(screen.getByText(text)).toBeTruthy();
  // Mounting asks for page 0 exactly once, whatever the props say.
  expect(fetchData.mock.calls).toEqual([[0]]);
});

// `page` is already the number of the next page, so 2 is requested as 2. The first case passes no
// `hasMore`, which counts as more.
test.each<[string, Props, number[]]>([
  ['the next page', { isLoading: false, page: 2 }, [2]],
  ['nothing while a load runs', { isLoading: true, page: 2 }, []],
  ['nothing behind the last page', { isLoading: false, page: 2, hasMore: false }, []],
  ['nothing after a failure', { isLoading: false, page: 2, error: refused(500) }, []],
])('the end of the list loads %s', (_what, props, pages) => {
  render(<Bills dataArray={dataArray} {...props} />);
  // Drops the request for page 0 made on mounting, which would otherwise be part of the result.
  fetchData.mockClear();
  fireEvent(screen.UNSAFE_getByType(FlatList), 'endReached');
  expect(fetchData.mock.calls.flat()).toEqual(pages);
});

test('a retry repeats the load that has failed', () => {
  const list = (props: Props) => <Bills dataArray={dataArray} page={2} isLoading={false} {...props} />;
  const { rerender } = render(list({}));
  fireEvent(screen.UNSAFE_getByType(FlatList), 'endReached');
  // `isLoading` stays false, so the list still takes its last request, for page 2, as the one that
  // failed.
  rerender(list({ error: refused(500) }));
  fireEvent.press(screen.getByText('重新加载'));
  expect(fetchData).toHaveBeenLastCalledWith(2);
  // `getByText` throws on two matches, so this also checks that only one end of the list offers a
  // retry.
  const again = () => {
    fetchData.mockClear();
    fireEvent.press(screen.getByText('重新加载'));
    return fetchData.mock.calls;
  };
  rerender(list({}));
  fireEvent(screen.UNSAFE_getByType(FlatList), 'refresh');
  rerender(list({ error: refused(500) }));
  expect(again()).toEqual([[0]]);
  // The next page has arrived, and then the page around the list has reloaded it.
  for (const props of [{}, { isLoading: true }, {}]) rerender(list(props));
  fireEvent(screen.UNSAFE_getByType(FlatList), 'endReached');
  // The first two steps are the requested page, and its end clears the list's own request. The
  // list did not ask for the load that starts next, so it counts as a refresh, and the retry asks
  // for page 0 instead of 2.
  for (const props of [{ isLoading: true }, {}, { isLoading: true }]) rerender(list(props));
  rerender(list({ error: refused(500) }));
  expect(again()).toEqual([[0]]);
});
