/** The views with which features show their bills: cards, lists, tabs, and filters. */
export { BillListItem, type BillListItemProps } from './BillListItem';
export { BillListView } from './BillListView';
export { BillStateTabs } from './BillStateTabs';
export * from './billFilter';
