import type { Id } from '#/core/ids';
import { emit } from '#/platform/events';
import { readList, readPage } from '#/transport/ask';
import { forTenant } from '#/transport/tenantHeader';
import type { ApprovalTask } from './tasks';

/** Loads the lists of to-dos and their counts again. */
export const refreshListAndNumber = (): void => {
  emit('MY_TO_DO_LIST');
  emit('TASK_APPROVAL_LIST_MAIN');
};

/** A safety bill or patrol item that waits for the user. */
export interface PendingInspection {
  id: Id;
  inspectionType?: string;
  qcState?: string;
  createTime?: number;
  updateTime?: number;
  files?: { url?: string }[];
}

export interface PlanNode {
  id: Id;
  plannedEndDate?: number;
}

interface OfProject {
  projectId: Id;
}

interface PageOfProject extends OfProject {
  page?: number;
  size?: number;
}

export const getTaskApprovalList = ({ projectId, tenantId, page = 0, size = 20 }: PageOfProject & { tenantId?: Id }) =>
  readPage<ApprovalTask>(`/task/${projectId}/tasks/processingbyme`, { page, size }, forTenant(tenantId));

export const getSafetyToDoList = ({ projectId, page = 0, size = 500 }: PageOfProject) =>
  readList<PendingInspection>(`/safety/${projectId}/safetyInventory/todo`, { page, size });

export const getStatisticToDoList = ({ projectId }: OfProject) =>
  readList<PendingInspection>('/statistic/projectInspections/todo/list', { deptId: projectId });

/** The late nodes of the project's plan. */
export const getProjectNodeList = ({ projectId }: OfProject) =>
  readList<PlanNode>(`/plan/${projectId}/plans/latest/tasks/delay`);
