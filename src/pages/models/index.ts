import { type FeatureRegistry, lazyParts } from '#/core/registry';

const fileList = lazyParts(() => import('./files/fileLists'));
const elementPage = lazyParts(() => import('./element/pages'));
const historyPage = lazyParts(() => import('./history/HistoryPage'));

/** Drawings and models with the records on them. */
export const models: FeatureRegistry = {
  pages: {
    RelevantFileListView: fileList('RelevantFileListPage'),
    RelevantModlePage: elementPage('RelevantModlePage'),
    RelevantBlueprintPage: elementPage('RelevantBlueprintPage'),
    ModelElementHistoryList: historyPage('ModelElementHistoryList'),
    SafetyModelElementHistoryList: historyPage('SafetyModelElementHistoryList'),
  },
  views: {
    FileFolderBrowserView: fileList('FileFolderBrowserView'),
    RelevantFileListView: fileList('RelevantFileListView'),
  },
  reducers: {},
};
