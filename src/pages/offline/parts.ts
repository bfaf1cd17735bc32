/** The offline pages and their parts, which are loaded together when the first of them opens. */
export { DBFileListPage } from './files/DBFileListPage';
export { DBTaskListPage, FolderListPage } from './files/FolderListPage';
export { OfflineFormDataBadgeView } from './OfflineFormDataBadgeView';
export { OfflineModalBarItemView } from './OfflineModalBarItemView';
export { OffineDataManagerPage } from './settings/OffineDataManagerPage';
export { OfflineCacheRowItemView } from './settings/OfflineCacheRowItemView';
export { OfflineChangeRowItemView } from './settings/OfflineChangeRowItemView';
export { OfflineModalPage } from './settings/OfflineModalPage';
export { OfflineBasicDataRowItemView, OfflineTaskDataRowItemView } from './settings/queueRows';
export {
  OfflineBasicDataTaskPage,
  OfflineDrawingDataTaskPage,
  OfflineFormDataTaskPage,
  OfflineTaskPage,
  OfflineTaskTaskPage,
} from './tasks/OfflineTaskPage';
export { TaskListCellView } from './tasks/TaskListCellView';
export { TaskListView } from './tasks/TaskListView';
export { MyOfflineTaskListCellView } from './todos/MyOfflineTaskListCellView';
export { MyOfflineTaskPage } from './todos/MyOfflineTaskPage';
