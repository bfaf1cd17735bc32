import { type FeatureRegistry, lazyPage } from '#/core/registry';

/** Markups: places that users mark on documents, drawings and models, with comments. */
export const markups = {
  pages: {
    DocMarkupPage: lazyPage(() => import('./DocMarkupPage')),
    DocMarkupDetailPage: lazyPage(() => import('./DocMarkupDetailPage')),
    DocMarkupEditCommentPage: lazyPage(() => import('./comment/DocMarkupEditCommentPage')),
    DocMarkupChooseDeptPage: lazyPage(() => import('./people/DocMarkupChooseDeptPage')),
    DocMarkupChooseUserPage: lazyPage(() => import('./people/DocMarkupChooseUserPage')),
    DocMarkupUserSearchPage: lazyPage(() => import('./people/DocMarkupUserSearchPage')),
  },
  views: {},
  reducers: {},
} satisfies FeatureRegistry;
