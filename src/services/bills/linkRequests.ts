import type { Id } from '#/core/ids';
import { storage } from '#/core/session';
import { send } from '#/transport/ask';
import { query } from '#/transport/query';
import { type RequestOptions, requestJSON } from '#/transport/request';

/** A problem that an outside firm has recorded. */
interface OutsideProblem {
  id?: Id;
}

const account = () => `/safety/problemAccount/${storage.getTenantId()}`;

const setState =
  (address: string, state: number) =>
  ({ id }: OutsideProblem = {}, options: RequestOptions = {}) =>
    requestJSON(`${account()}/${address}`, { method: 'POST', body: JSON.stringify({ state, id }), ...options });

/** Reports that a bill was made from the problem. */
export const submitThirdInspectionById = setState('appUpdateRectificationInfo', 3);

/** Reports that a review has closed the bill that was made from the problem. */
export const closeThirdInspectionById = setState('appUpdateRectificationInfoById', 2);

/** Reports that the bill that was made from the problem is deleted. */
export const deleteThirdInspectionById = ({ id }: OutsideProblem = {}, options: RequestOptions = {}) =>
  requestJSON(`${account()}/delete/${id}`, options);

/** Links a safety bill to the visit from which it was raised. */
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

/** The quality bill that followed from the evaluation of a sample. */
export interface LinkedBill {
  qualityId: Id;
  qualityType: string;
  qualityDescription?: string;
}

/** An evaluation accepts only one bill. The key lets a retry with the same bill succeed after a lost reply. */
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

/** Links a record to another one that followed from it, such as a task to a bill. */
export const relateRecords = (
  projectId: Id,
  props: { id?: Id; relationId?: Id; [member: string]: unknown },
  options?: RequestOptions,
) => send('POST', `/safety/safety/relation/${projectId}`, props, `${props.id}-${props.relationId}`, undefined, options);
