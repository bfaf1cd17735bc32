import type { ReactNode } from 'react';
import type { Id } from '#/core/ids';
import { type OrderMap, useViewOrder } from '#/core/viewOrder';
import { DragGrid } from './DragGrid';

/** Sorts the items. Those without a stored place come first, in the order of the menu. */
export const inOrder = <Item extends { id?: Id }>(items: readonly Item[], order: OrderMap): Item[] => {
  const place = ({ id }: Item) => order[String(id)] ?? 0;
  return [...items].sort((a, b) => place(a) - place(b));
};

interface Props<Item> {
  dataItems?: readonly Item[];
  renderItem: (item: Item, index: number) => ReactNode;
  parentWidth: number;
  childrenWidth?: number;
  childrenHeight?: number;
  sortable?: boolean;
  onClickItem?: (item: Item) => void;
  onDragStart?: () => void;
  onDragEnd?: () => void;
}

/** Items that can be sorted by dragging. Their order is stored by the nearest `ViewOrderProvider`. */
export function DragSortableListView<Item extends { id?: Id }>(props: Props<Item>) {
  const { dataItems = [], parentWidth, childrenWidth, childrenHeight, sortable = true, onClickItem } = props;
  const { sortedItems, setSortedItems } = useViewOrder();
  const width = childrenWidth || 60;
  return (
    <DragGrid
      items={inOrder(dataItems, sortedItems)}
      cell={{ columns: Math.max(Math.floor(parentWidth / width), 1), width, height: childrenHeight || 60 }}
      renderItem={props.renderItem}
      onPressItem={onClickItem}
      onSort={sortable ? setSortedItems : undefined}
      onDragStart={props.onDragStart}
      onDragEnd={props.onDragEnd}
    />
  );
}
