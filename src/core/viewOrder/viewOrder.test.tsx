/*
 * Renders the view order hook inside its provider and checks the map from item id to position that
 * it exposes. Each test starts with the same login, tenant and project, because a change of any of
 * the three must lead to another order. Changes run inside act, so that state updates and settled
 * promises have reached the hook before the map is read again.
 */
import { act, renderHook } from '@testing-library/react-native';
import type { ReactNode } from 'react';
import '#/platform/testing/browserStorage';
import { storage } from '../session';
import { useViewOrder, ViewOrderProvider } from '.';

const wrapper = ({ children }: { children: ReactNode }) => (
  <ViewOrderProvider dataKey="favApps">{children}</ViewOrderProvider>
);
const mount = async () => {
  const { result } = renderHook(useViewOrder, { wrapper });
  // The empty async act lets promises that were started on mount settle before the test goes on.
  await act(async () => undefined);
  return result;
};
const a = { id: 'a' };
const b = { id: 'b' };
const c = { id: 'c' };

beforeEach(() => {
  storage.saveLoginToken('token', 1);
  storage.saveLastTenant(101);
  storage.saveProject(2001, '');
});

test('adds, moves and removes items', async () => {
  const order = await mount();
  const after = async (change: () => void) => {
    await act(async () => change());
    return order.current.sortedItems;
  };
  expect(await after(() => order.current.setSortedItems([a, b, c]))).toEqual({ a: 0, b: 1, c: 2 });
  expect(await after(() => order.current.addSortedItem(c, 0))).toEqual({ c: 0, a: 1, b: 2 });
  // Removing leaves a gap: b stays at 2. The next add closes it, so b moves to 1 and a goes to the
  // end at 2.
  expect(await after(() => order.current.removeSortedItem(a))).toEqual({ c: 0, b: 2 });
  expect(await after(() => order.current.addSortedItem(a))).toEqual({ c: 0, b: 1, a: 2 });
  // "b" is hidden at the moment, for example because it needs a network, and keeps its position.
  expect(await after(() => order.current.setSortedItems([a, c]))).toEqual({ a: 0, b: 1, c: 2 });
});

test('merges an item that was added before the stored order was loaded', async () => {
  const earlier = await mount();
  await act(async () => earlier.current.setSortedItems({ a: 0, b: 1 }));
  // Rendered without mount, so c is added before the load has had an act to settle in.
  const { result } = renderHook(useViewOrder, { wrapper });
  await act(async () => result.current.addSortedItem(c));
  expect(result.current.sortedItems).toEqual({ a: 0, b: 1, c: 2 });
});

test.each([
  ['user', () => storage.saveLoginToken('next', 2)],
  ['tenant', () => storage.saveLastTenant(102)],
  ['project', () => storage.saveProject(2002, '')],
])('another %s has another order', async (_what, change) => {
  const order = await mount();
  await act(async () => order.current.setSortedItems({ a: 0, b: 1 }));
  const follow = () => act(async () => storage.onOrgUpdate?.(storage.loadProject()));
  change();
  await follow();
  expect(order.current.sortedItems).toEqual({});
  // Stores something in the other order too. The last expectation would find c if the two orders
  // were mixed.
  await act(async () => order.current.addSortedItem(c));

  storage.saveLoginToken('token', 1);
  storage.saveLastTenant(101);
  storage.saveProject(2001, '');
  await follow();
  expect(order.current.sortedItems).toEqual({ a: 0, b: 1 });
});
