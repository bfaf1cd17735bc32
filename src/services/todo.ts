import type { Id } from '#/core/ids';
import type { Page } from './api/projects';
import { query } from './query';
import { requestJSON } from './request';
import type { ApprovalTask } from './tasks';
import { forTenant } from './tenantHeader';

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
  get<Page<ApprovalTask>>(`/task/${projectId}/tasks/processingbyme?${query({ page, size })}`, tenantId);

export const getSafetyToDoList = ({ projectId, page = 0, size = 500 }: PageOfProject) =>
  get<PendingInspection[]>(`/safety/${projectId}/safetyInventory/todo?${query({ page, size })}`);

export const getStatisticToDoList = ({ projectId }: OfProject) =>
  get<PendingInspection[]>(`/statistic/projectInspections/todo/list?${query({ deptId: projectId })}`);

/** The nodes of the project's plan that are late. */
export const getProjectNodeList = ({ projectId }: OfProject) =>
  get<PlanNode[]>(`/plan/${projectId}/plans/latest/tasks/delay`);
