/*
 * Builds the registry entry for the offline pages and views, whose components come out of one
 * lazily imported module. The `pages` object is put together once, when this module is evaluated:
 * the troubleshooting pages are spread in if ENABLE_CONSOLE is the string '1', and otherwise the
 * spread of `false` adds no keys. `satisfies` checks the shape against FeatureRegistry but keeps
 * the exact names in the type.
 */
import { BASE_CONFIG } from '#/core/env';
import { type FeatureRegistry, lazyParts } from '#/core/registry';

/**
 * The import stands inside a function, so evaluating this module does not load the pages.
 */
const part = lazyParts(() => import('./parts'));

/**
 * Kept in a constant because four view names share it.
 */
const TaskListCellView = part('TaskListCellView');
const TaskListView = part('TaskListView');

/** Pages for troubleshooting. They can delete unsent forms, so they are only available in clients with a console. */
const inspection = {
  FolderListPage: part('FolderListPage'),
  DBTaskListPage: part('DBTaskListPage'),
  DBFileListPage: part('DBFileListPage'),
};

/** Prepares a project for work without a network, and shows what is waiting to be sent. */
export const offline = {
  pages: {
    OfflineTaskPage: part('OfflineTaskPage'),
    OffineDataManagerPage: part('OffineDataManagerPage'),
    OfflineBasicDataTaskPage: part('OfflineBasicDataTaskPage'),
    OfflineTaskTaskPage: part('OfflineTaskTaskPage'),
    OfflineDrawingDataTaskPage: part('OfflineDrawingDataTaskPage'),
    OfflineFormDataTaskPage: part('OfflineFormDataTaskPage'),
    MyOfflineTaskPage: part('MyOfflineTaskPage'),
    OfflineModalPage: part('OfflineModalPage'),
    ...(BASE_CONFIG.ENABLE_CONSOLE === '1' && inspection),
  },
  views: {
    TaskListView,
    MyOfflineTaskListView: TaskListView,
    TaskListCellView,
    ErrorTaskListCellView: TaskListCellView,
    FinishedTaskListCellView: TaskListCellView,
    PendingTaskListCellView: TaskListCellView,
    MyOfflineTaskListCellView: part('MyOfflineTaskListCellView'),
    OfflineFormDataBadgeView: part('OfflineFormDataBadgeView'),
    OfflineBasicDataRowItemView: part('OfflineBasicDataRowItemView'),
    OfflineTaskDataRowItemView: part('OfflineTaskDataRowItemView'),
    OfflineCacheRowItemView: part('OfflineCacheRowItemView'),
    OfflineChangeRowItemView: part('OfflineChangeRowItemView'),
    OfflineModalBarItemView: part('OfflineModalBarItemView'),
  },
  reducers: {},
} satisfies FeatureRegistry;
