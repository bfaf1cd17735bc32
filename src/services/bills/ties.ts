import type { Id } from '#/core/ids';
import { storage } from '#/core/session';
import { send } from '#/transport/ask';
import { query } from '#/transport/query';
import { type RequestOptions, requestJSON } from '#/transport/request';

/** A problem that a firm from outside the project recorded. */
interface OutsideProblem {
  id?: Id;
}

const account = () => `/safety/problemAccount/${storage.getTenantId()}`;

const setState =
  (address: string, state: number) =>
  ({ id }: OutsideProblem = {}, options: RequestOptions = {}) =>
    requestJSON(`${account()}/${address}`, { method: 'POST', body: JSON.stringify({ state, id }), ...options });

/** A bill was made from the problem. */
export const submitThirdInspectionById = setState('appUpdateRectificationInfo', 3);

/** A review closed the bill that was made from the problem. */
export const closeThirdInspectionById = setState('appUpdateRectificationInfoById', 2);

/** The bill that was made from the problem is gone. */
export const deleteThirdInspectionById = ({ id }: OutsideProblem = {}, options: RequestOptions = {}) =>
  requestJSON(`${account()}/delete/${id}`, { method: 'GET', ...options });

/** Ties a safety bill to the visit from which it was raised. */
export const createConnections = (
  { projectId, inspectionId, safetyId }: { projectId: Id; inspectionId: Id; safetyId: Id },
  options?: RequestOptions,
) => {
  const visit = `/safety/${projectId}/fixedPointInspectionTasks/${inspectionId}`;
  return requestJSON<unknown>(`${visit}/questionId?${query({ questionId: safetyId })}`, {
    method: 'PUT',
    body: '{}',
    proof: 'answer',
    ...options,
  });
};

/** The quality bill that has followed from the evaluation of a sample. */
export interface LinkedBill {
  qualityId: Id;
  qualityType: string;
  qualityDescription?: string;
}

/** An evaluation takes one bill. The same bill once more, after a reply was lost, is not refused as a second one. */
export const connectSampleProjectRelation = (
  { projectId, id, props }: { projectId: Id; id: Id; props: LinkedBill & { evaluationId: Id } },
  options?: RequestOptions,
) =>
  send(
    'POST',
    `/quality/${projectId}/sampleProject/acceptances/${id}/qualityRelation`,
    props,
    `${props.evaluationId}-${props.qualityId}`,
    undefined,
    options,
  );

/** Ties a record to another one that has followed from it, such as a task from a bill. */
export const relateRecords = (
  projectId: Id,
  props: { id?: Id; relationId?: Id; [member: string]: unknown },
  options?: RequestOptions,
) => send('POST', `/safety/safety/relation/${projectId}`, props, `${props.id}-${props.relationId}`, undefined, options);
