/** Views that the server's menu configuration may name. */

export { CheckView } from '#/choosers/trees/CheckView';
export { TreeView } from '#/choosers/trees/TreeView';
export { DataListContainerView } from './DataListContainerView';
export { GroupDataListView } from './GroupDataListView';
export { GroupListCellView } from './GroupListCellView';
