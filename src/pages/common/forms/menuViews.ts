/** The views that the server's menus may name. */
export { DataListContainerView } from './records/DataListContainerView';
export { FormEntryView } from './records/FormEntryView';
export { GroupDataListView } from './records/GroupDataListView';
export { GroupListCellView } from './records/GroupListCellView';
export { CheckView } from './trees/CheckView';
export { TreeView } from './trees/TreeView';
