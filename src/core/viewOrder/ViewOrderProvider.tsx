import { createContext, type ReactNode, useContext, useEffect, useMemo, useRef, useState } from 'react';
import { getItem, setItem } from '#/platform/storage/keyValue';
import { logError } from '../log';
import { storage } from '../session';
import { type OrderedItem, type OrderMap, withItem, withItems, withoutItem } from './orderMap';

export interface ViewOrder {
  dataKey: string;
  sortedItems: OrderMap;
  /** Accepts the items in their new order, or a complete map. */
  setSortedItems(items: readonly OrderedItem[] | OrderMap): void;
  addSortedItem(item: OrderedItem, index?: number): void;
  removeSortedItem(item: OrderedItem): void;
  reloadSortedItems(): void;
}

const outside = (): void => undefined;

const ViewOrderContext = createContext<ViewOrder>({
  dataKey: '',
  sortedItems: {},
  setSortedItems: outside,
  addSortedItem: outside,
  removeSortedItem: outside,
  reloadSortedItems: outside,
});

/** The order into which the user has sorted a list's views. */
export const useViewOrder = (): ViewOrder => useContext(ViewOrderContext);

const storageKey = (projectId: string, dataKey: string): string =>
  `_rnv-order-${storage.getUserId()}-${storage.getTenantId()}-${projectId}:${dataKey}`;

/** All mounted providers. They are notified when the user, the tenant or the project changes. */
const providers = new Set<(projectId: string) => void>();
storage.onOrgUpdate = (projectId) => {
  for (const follow of providers) follow(projectId);
};

async function load(key: string): Promise<OrderMap> {
  const text = await getItem(key);
  return (text && JSON.parse(text)) || {};
}

interface ProviderProps {
  dataKey: string;
  children?: ReactNode;
}

/** Stores one order for each user, tenant, project and list. */
export function ViewOrderProvider({ dataKey, children }: ProviderProps) {
  const [key, setKey] = useState(() => storageKey(storage.loadProject(), dataKey));
  const [sortedItems, setSortedItems] = useState<OrderMap>({});
  /** The latest order. A change made while the stored order is still loading is applied after that. */
  const newest = useRef<Promise<OrderMap>>(Promise.resolve({}));

  useEffect(() => {
    const follow = (projectId: string) => setKey(storageKey(projectId, dataKey));
    follow(storage.loadProject());
    providers.add(follow);
    return () => {
      providers.delete(follow);
    };
  }, [dataKey]);

  const operations = useMemo(() => {
    const show = (order: Promise<OrderMap>): void => {
      newest.current = order;
      order.then((items) => {
        if (newest.current === order) setSortedItems(items);
      });
    };
    const change = (update: (order: OrderMap) => OrderMap): void =>
      show(
        newest.current.then((order) => {
          const changed = update(order);
          setItem(key, JSON.stringify(changed)).catch((error: unknown) =>
            logError('Error saving view sortedItems:', error),
          );
          return changed;
        }),
      );
    return {
      reloadSortedItems: () => {
        const before = newest.current;
        show(
          load(key).catch((error: unknown) => {
            logError('Error loading view sortedItems:', error);
            return before;
          }),
        );
      },
      setSortedItems: (items: readonly OrderedItem[] | OrderMap) =>
        change((order) => (Array.isArray(items) ? withItems(order, items) : { ...(items as OrderMap) })),
      addSortedItem: ({ id }: OrderedItem, index?: number) => {
        if (id) change((order) => withItem(order, id, index));
      },
      removeSortedItem: ({ id }: OrderedItem) => {
        if (id) change((order) => withoutItem(order, id));
      },
    };
  }, [key]);

  useEffect(() => {
    // Start without an order, because the previous one belongs to another user or project.
    newest.current = Promise.resolve({});
    operations.reloadSortedItems();
  }, [operations]);

  const value = useMemo(() => ({ dataKey, sortedItems, ...operations }), [dataKey, sortedItems, operations]);
  return <ViewOrderContext value={value}>{children}</ViewOrderContext>;
}
