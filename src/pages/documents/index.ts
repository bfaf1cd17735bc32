import { type FeatureRegistry, lazyPage } from '#/core/registry';

const FolderPage = lazyPage(() => import('./folder/FolderPage'));

/** The files of projects and of the enterprise, and those of drawings and models. */
export const documents: FeatureRegistry = {
  pages: {
    DocProjectMainPage: lazyPage(() => import('./entry/DocProjectMainPage')),
    DocEntryPage: lazyPage(() => import('./entry/DocEntryPage')),
    SimpleDocEntryPage: lazyPage(() => import('./entry/SimpleDocEntryPage')),
    DocProjectFileListView: FolderPage,
    DocEnterpriseFileListView: FolderPage,
    DocFileListView: FolderPage,
    DocListViewFile: FolderPage,
    DocProjectFavListView: lazyPage(() => import('./lists/DocProjectFavListView')),
    DocProjectTrashListView: lazyPage(() => import('./lists/DocProjectTrashListView')),
  },
  views: {},
  reducers: {},
};
