/** The views that the server's menus may name. */

export { CheckView } from '#/choosers/trees/CheckView';
export { TreeView } from '#/choosers/trees/TreeView';
export { DataListContainerView } from './DataListContainerView';
export { GroupDataListView } from './GroupDataListView';
export { GroupListCellView } from './GroupListCellView';
