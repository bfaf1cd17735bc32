/*
 * Registers the pages and views of the documents feature by name. The pages listed here are given
 * as functions that import their modules, so loading this registry doesn't load them, whereas the
 * version pages and views come through an ordinary import. `satisfies` checks the object against
 * `FeatureRegistry` but keeps its exact keys in the type.
 */
import { type FeatureRegistry, lazyPage } from '#/core/registry';
import { versionPages, versionViews } from './versions';

/**
 * Created once and registered under four names below, so that these names share one component
 * instead of having a wrapper each.
 */
const FolderPage = lazyPage(() => import('./folder/FolderPage'));

/** Documents of projects and of the enterprise, and the files of drawings and models. */
export const documents = {
  pages: {
    DocProjectMainPage: lazyPage(() => import('./entry/DocProjectMainPage')),
    DocEntryPage: lazyPage(() => import('./entry/DocEntryPage')),
    SimpleDocEntryPage: lazyPage(() => import('./entry/SimpleDocEntryPage')),
    DocProjectFileListView: FolderPage,
    DocEnterpriseFileListView: FolderPage,
    DocFileListView: FolderPage,
    DocListViewFile: FolderPage,
    DocFilePreviewPage: lazyPage(() => import('./preview/DocFilePreviewPage')),
    DocFileDownloadPage: lazyPage(() => import('./preview/DocFileDownloadPage')),
    AttachmentFilePreviewPage: lazyPage(() => import('./preview/AttachmentFilePreviewPage')),
    ModelDrawingPreviewPage: lazyPage(() => import('./preview/ModelDrawingPreviewPage')),
    DocListViewTrans: lazyPage(() => import('./transfers/DocListViewTrans')),
    DocProjectFavListView: lazyPage(() => import('./lists/DocProjectFavListView')),
    DocProjectTrashListView: lazyPage(() => import('./lists/DocProjectTrashListView')),
    DocProjectChooseMainPage: lazyPage(() => import('./choose/DocProjectChooseMainPage')),
    DocChooseFileListViewPage: lazyPage(() => import('./choose/DocChooseFileListViewPage')),
    ...versionPages,
  },
  views: versionViews,
  reducers: {},
} satisfies FeatureRegistry;
