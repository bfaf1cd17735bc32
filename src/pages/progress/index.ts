import { type FeatureRegistry, lazyPage } from '#/core/registry';

const GraphicProgressDetailPage = lazyPage(() => import('./GraphicProgressDetailPage'));

/** Floor by floor, what is built. */
export const progress: FeatureRegistry = {
  pages: {
    GraphicProgressAddPage: lazyPage(() => import('./GraphicProgressAddPage')),
    GraphicProgressDetailPage,
    GraphicProgressDetailSimplePage: GraphicProgressDetailPage,
    GraphicProgressMoreListPage: lazyPage(() => import('./GraphicProgressMoreListPage')),
  },
  views: {
    GraphicProgressCellView: lazyPage(() => import('./GraphicProgressCellView')),
    GraphicProgressFormEntryView: lazyPage(() => import('./GraphicProgressFormEntryView')),
  },
  reducers: {},
};
