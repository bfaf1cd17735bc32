/*
 * Maps the names of pages and views to code that is fetched by dynamic import. The satisfies
 * clause checks the shape but keeps the exact keys in the type.
 */
import { type FeatureRegistry, lazyPage, lazyParts } from '#/core/registry';

/**
 * Serves pages and views alike. The name RelevantFileListView stands for the export
 * RelevantFileListPage among the pages, but for the export of the same name among the views.
 */
const fileList = lazyParts(() => import('./files/fileLists'));
const elementPage = lazyParts(() => import('./element/pages'));
const plainPreview = lazyParts(() => import('./PlainPreviewPage'));
/**
 * Three pages share this module, and the string picks the export.
 */
const historyPage = lazyParts(() => import('./history/HistoryPage'));

/** Drawings and models with the records on them. */
export const models = {
  pages: {
    RelevantFileListView: fileList('RelevantFileListPage'),
    BimFileHistoryVersionTreePage: lazyPage(() => import('./files/VersionTreePage')),
    RelevantModlePage: elementPage('RelevantModlePage'),
    RelevantBlueprintPage: elementPage('RelevantBlueprintPage'),
    RelevantIntegrateModelPage: lazyPage(() => import('./element/IntegratedPage')),
    RelevantBlueprintPreviewPage: plainPreview('RelevantBlueprintPreviewPage'),
    RelevantModelPreviewPage: plainPreview('RelevantModelPreviewPage'),
    ModelElementHistoryList: historyPage('ModelElementHistoryList'),
    SafetyModelElementHistoryList: historyPage('SafetyModelElementHistoryList'),
    EquipmentModelElementHistoryList: historyPage('EquipmentModelElementHistoryList'),
  },
  views: {
    FileFolderBrowserView: fileList('FileFolderBrowserView'),
    RelevantFileListView: fileList('RelevantFileListView'),
  },
  reducers: {},
} satisfies FeatureRegistry;
