/** The views that the server's menus may name. */
export { DataListContainerView } from '../patrol/DataListContainerView';
export { FormEntryView } from '../patrol/FormEntryView';
export { GroupDataListView } from '../patrol/GroupDataListView';
export { GroupListCellView } from '../patrol/GroupListCellView';
export { CheckView } from './trees/CheckView';
export { TreeView } from './trees/TreeView';
