import type { ReactNode } from 'react';
import { ListRowItem } from './ListRowItem';
import { ListRowSwitchItem } from './ListRowSwitchItem';
import { SeparatorItem } from './SeparatorItem';

const ListRow = ({ children }: { children?: ReactNode }) => children ?? null;

/** The rows from which settings, detail and filter pages are built. */
export const QRNListRow = Object.assign(ListRow, {
  Item: ListRowItem,
  SwitchItem: ListRowSwitchItem,
  SeparatorItem,
});
