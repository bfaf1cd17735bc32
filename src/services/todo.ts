import type { Id } from '#/core/ids';
import type { Page } from './api/projects';
import { query } from './query';
import { requestJSON } from './request';
import { forTenant } from './tenantHeader';

/** A task that waits for the user's approval. Times are milliseconds. */
export interface TaskApproval {
  id: Id;
  name?: string;
  deadLine?: number;
}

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

const get = <T>(path: string, tenantId?: Id) => requestJSON<T>(path, { method: 'GET', ...forTenant(tenantId) });

export const getTaskApprovalList = ({ projectId, tenantId, page = 0, size = 20 }: PageOfProject & { tenantId?: Id }) =>
  get<Page<TaskApproval>>(`/task/${projectId}/tasks/processingbyme?${query({ page, size })}`, tenantId);

export const getSafetyToDoList = ({ projectId, page = 0, size = 500 }: PageOfProject) =>
  get<PendingInspection[]>(`/safety/${projectId}/safetyInventory/todo?${query({ page, size })}`);

export const getStatisticToDoList = ({ projectId }: OfProject) =>
  get<PendingInspection[]>(`/statistic/projectInspections/todo/list?${query({ deptId: projectId })}`);

/** The nodes of the project's plan that are late. */
export const getProjectNodeList = ({ projectId }: OfProject) =>
  get<PlanNode[]>(`/plan/${projectId}/plans/latest/tasks/delay`);
