/** How features show their bills: cards, lists, tabs over lists, and the page behind a tile of the home page. */
export { BillCard } from './BillCard';
export { BillListItem, type BillListItemProps } from './BillListItem';
export { BillListView } from './BillListView';
export { BillStateTabs } from './BillStateTabs';
export * from './billFilter';
export { actionsOf, billRules, type CardAction, type CardRules } from './cardActions';
export { ModulePage, type ModuleTab } from './ModulePage';
export { createBill } from './openBill';
