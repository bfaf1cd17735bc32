/*
 * Wraps the approval endpoints: finding the user's steps, reading one step with its form and
 * predecessors, completing or rejecting it, and looking up history. A caller takes a step's `id`
 * from the list and passes it to the functions for a single step, whose paths share one builder.
 * In the list request, empty filters are sent as null and a size of 0 becomes 10,000.
 */
import type { Id } from '#/core/ids';
import { read, readList, send } from '#/transport/ask';
import type { RequestOptions } from '#/transport/request';

type Headers = RequestOptions['headers'];

/** A form field that the approver fills in, or selects a value for. */
interface ApproveForm {
  id: Id;
  name?: string;
  datasource?: unknown;
}

/** A step of an approval that waits for the user. */
interface FlowTask {
  /**
   * Optional, so callers must check it before they build a path from it.
   */
  id?: Id;
  name?: string;
  processInstanceId?: Id;
  configuration?: { approveForm?: ApproveForm[] };
}

const task = (id: Id) => `/flow-engine-service/v4/runtime/tasks/${id}`;

/** The user's steps. `businessKey` is the id of the record that is approved. */
export const flowAppMyTasks = (
  mgtGroupId?: Id,
  businessKey?: Id,
  headers: Headers = {},
  formId?: string,
  start = 0,
  size = 10_000,
) =>
  read<{ data?: FlowTask[] }>(
    '/flow-app/v4/flow/runtime/tasks/my-tasks',
    {
      start,
      size: size || 10_000,
      businessKey: businessKey || null,
      mgtGroupId: mgtGroupId || null,
      formId: formId || null,
    },
    { headers },
  );

export const flowTasksInfo = (id: Id, headers: Headers = {}) => read<FlowTask>(task(id), {}, { headers });

export const flowTasksBeforeTasks = (id: Id, headers: Headers = {}) =>
  readList<FlowTask>(`${task(id)}/before-tasks`, {}, { headers });

/**
 * `fieldId` is the `id` of an entry in the step's `approveForm`.
 */
export const flowTasksApproveFormFieldsDatasource = (id: Id, fieldId: Id, headers: Headers = {}) =>
  read<unknown>(`${task(id)}/approve-form-fields/${fieldId}/datasource`, {}, { headers });

const finish =
  (how: 'complete' | 'reject') =>
  (id: Id, body: object, headers: Headers = {}) =>
    send('POST', `${task(id)}/${how}`, body, undefined, undefined, { headers });

export const flowTasksComplete = finish('complete');
export const flowTasksReject = finish('reject');

/**
 * The id goes as a parameter, under another service prefix, so `task` does not fit here.
 */
export const flowTasksHistory = (taskId: Id, headers: Headers = {}) =>
  readList<FlowTask>('/flow-engine/v4/history/tasks', { taskId }, { headers });

export const flowEngineServiceHistoryActivityInstances = (processInstanceId: Id, headers: Headers = {}) =>
  readList<unknown>(
    `/flow-engine-service/v4/history/process-instances/${processInstanceId}/activity-instances`,
    {},
    { headers },
  );

export const uaaAuthsAvailableTenants = () => readList<unknown>('/uaa/auths/availableTenants');
