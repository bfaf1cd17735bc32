import '#/platform/testing/browserStorage';
import { act, renderHook } from '@testing-library/react-native';
import type { PropsWithChildren } from 'react';
import { emit } from '#/platform/events';
import type { NetworkState } from '#/platform/network';
import { InSight } from '../tabs/inSight';
import { PageReady } from './pageReady';
import { useRecords } from './useRecords';

let tell: (state: Partial<NetworkState>) => void;
jest.mock('#/platform/network', () => ({
  onChange: (listener: typeof tell) => {
    tell = listener;
    return () => undefined;
  },
}));

interface Props {
  state?: string;
  marker?: number;
  isInSight?: boolean;
}

async function open(start: Props = {}) {
  const load = jest.fn(async (_page: number, { state }: { state?: string }) => [{ id: 1, state }]);
  const onReload = jest.fn();
  const use = ({ state, marker }: Props) =>
    useRecords({ load, query: { state }, marker, onReload, reloadOn: ['MY_TO_DO_LIST', 'TASK_APPROVAL_LIST'] });
  let isInSight = true;
  const wrapper = ({ children }: PropsWithChildren) => <InSight value={isInSight}>{children}</InSight>;
  const view = renderHook(use, { initialProps: start, wrapper });
  const change = (props: Props) => {
    isInSight = props.isInSight ?? true;
    return act(async () => view.rerender(props));
  };
  await act(async () => undefined);
  return { ...view, load, onReload, change };
}

test.each<[string, Props, number]>([
  ['another query', { state: 'closed', marker: 1 }, 2],
  ['an equal query in a new record', { state: 'open', marker: 1 }, 1],
  ['another update marker', { state: 'open', marker: 2 }, 2],
])('%s', async (_what, props, loads) => {
  const list = await open({ state: 'open', marker: 1 });
  await list.change(props);
  expect(list.load).toHaveBeenCalledTimes(loads);
  expect(list.onReload).toHaveBeenCalledTimes(loads);
  expect(list.result.current.records).toEqual([{ id: 1, state: props.state }]);
});

test('a list of records without ids continues after its first page', async () => {
  const load = async (page: number) => ({ content: [{ name: `王${page}` }, { name: `李${page}` }], totalPages: 2 });
  const { result } = renderHook(() => useRecords({ load, query: null }));
  await act(async () => undefined);
  await act(async () => result.current.loadMore());
  expect(result.current.records.map(({ name }) => name)).toEqual(['王0', '李0', '王1', '李1']);
});

test('records show once their page knows what its user may do with them', async () => {
  let know: () => void = jest.fn();
  const rights = new Promise<void>((known) => {
    know = known;
  });
  const wrapper = ({ children }: PropsWithChildren) => <PageReady value={() => rights}>{children}</PageReady>;
  const { result } = renderHook(() => useRecords({ load: async () => [{ id: 1 }], query: null }), { wrapper });
  await act(async () => undefined);
  expect(result.current.records).toEqual([]);
  await act(async () => know());
  expect(result.current.records).toEqual([{ id: 1 }]);
});

test('several events at the same time reload the list once', async () => {
  const list = await open();
  await act(async () => {
    emit('MY_TO_DO_LIST');
    emit('TASK_APPROVAL_LIST');
  });
  expect(list.load).toHaveBeenCalledTimes(2);
});

test('a hidden list reloads with the newest query when it becomes visible', async () => {
  const list = await open({ state: 'open' });
  await list.change({ state: 'open', isInSight: false });
  await act(async () => emit('MY_TO_DO_LIST'));
  await list.change({ state: 'closed', isInSight: false });
  expect(list.load).toHaveBeenCalledTimes(1);
  await list.change({ state: 'closed' });
  expect(list.load).toHaveBeenCalledTimes(2);
  expect(list.load).toHaveBeenLastCalledWith(0, { state: 'closed' });
  await list.change({ state: 'closed', isInSight: false });
  await list.change({ state: 'closed' });
  expect(list.load).toHaveBeenCalledTimes(3);
  expect(list.result.current.records).toHaveLength(1);
});

test('the list reloads when the network is back, but not when it was there all the time', async () => {
  const list = await open();
  const hear = (isInternetReachable: boolean) => act(async () => tell({ isInternetReachable }));
  await hear(true);
  await hear(false);
  expect(list.load).toHaveBeenCalledTimes(1);
  await hear(true);
  expect(list.load).toHaveBeenCalledTimes(2);
});
