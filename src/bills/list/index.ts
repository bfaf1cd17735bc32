/** How features show their bills: cards, lists, tabs over lists, and the page behind a tile of the home page. */
export { BillListItem, type BillListItemProps } from './BillListItem';
export { BillListView } from './BillListView';
export { BillStateTabs } from './BillStateTabs';
export * from './billFilter';
