/*
 * Registers the plan pages and embedded views under the names by which they are opened, each bound
 * to a dynamic import. One component can serve several names: ProcessListPage and PlanNodeListPage
 * share the list.
 */
import { type FeatureRegistry, lazyPage, lazyParts } from '#/core/registry';

/**
 * One lazy component stands behind seven names, from NodeStartPage to WarnApprovalPage, so a
 * change to this form reaches all of them.
 */
const NodeStepPage = lazyPage(() => import('./forms/NodeStepPage'));
/**
 * Both supervision pages live in one module, so the string passed below must match the name of its
 * export.
 */
const supervision = lazyParts(() => import('./forms/NodeSupervisionPage'));
const PlanNodeListPage = lazyPage(() => import('./list/PlanNodeListPage'));

/** The plans of the project, with their nodes and reports. */
export const plans = {
  pages: {
    ProcessMainPage: lazyPage(() => import('./ProcessMainPage')),
    ProcessListPage: PlanNodeListPage,
    PlanNodeListPage,
    ProcessNodeDetailPage: lazyPage(() => import('./detail/ProcessNodeDetailPage')),
    PlanNodeDetailPage: lazyPage(() => import('./detail/PlanNodeDetailPage')),
    PlanNodeTraceHistoryPage: lazyPage(() => import('./detail/PlanNodeTraceHistoryPage')),
    NodeStartPage: NodeStepPage,
    NodeFinishPage: NodeStepPage,
    NodeDelayStartPage: NodeStepPage,
    NodeDelayFinishPage: NodeStepPage,
    UndoneReasonPage: NodeStepPage,
    WarnHandlePage: NodeStepPage,
    WarnApprovalPage: NodeStepPage,
    NodeSupervisionPage: supervision('NodeSupervisionPage'),
    NodeSupervisionReplyPage: supervision('NodeSupervisionReplyPage'),
    NodeReviewPage: lazyPage(() => import('./forms/NodeReviewPage')),
  },
  views: {
    PlanTrackToDoCell: lazyPage(() => import('./PlanTrackToDoCell')),
    PlanApprovalHead: lazyPage(() => import('./PlanApprovalHead')),
  },
  reducers: {},
} satisfies FeatureRegistry;
