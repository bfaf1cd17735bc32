/** The views that the server's menus may name. */
export { DataListContainerView } from '../menuLists/DataListContainerView';
export { GroupDataListView } from '../menuLists/GroupDataListView';
export { FormEntryView } from '../patrol/FormEntryView';
export { GroupListCellView } from '../patrol/GroupListCellView';
export { CheckView } from './trees/CheckView';
export { TreeView } from './trees/TreeView';
