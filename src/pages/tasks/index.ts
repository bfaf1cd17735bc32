import { type FeatureRegistry, lazyPage, lazyParts } from '#/core/registry';

const lists = lazyParts(() => import('./TaskApprovalLists'));

/** Tasks and approvals: what waits for the user, what he took part in, and what he has to do in all features. */
export const tasks = {
  pages: {
    TaskApprovalListPage: lists('TaskApprovalListPage'),
    TaskApprovalDoneListPage: lists('TaskApprovalDoneListPage'),
    TaskApprovalDetailPage: lazyPage(() => import('./detail/TaskApprovalDetailPage')),
    TaskCreatePage: lazyPage(() => import('./create/TaskCreatePage')),
    MyToDoListPage: lazyPage(() => import('./MyToDoListPage')),
  },
  views: {},
  reducers: {},
} satisfies FeatureRegistry;
