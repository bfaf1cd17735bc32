import { type FeatureRegistry, lazyPage, lazyParts } from '#/core/registry';

const lists = lazyParts(() => import('./TaskApprovalLists'));

/**
 * Tasks and approvals: those that wait for the user, those in which the user took part, and the to-dos of all features.
 */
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
