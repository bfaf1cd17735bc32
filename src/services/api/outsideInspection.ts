import type { Id } from '#/core/ids';
import { storage } from '#/core/session';
import { requestJSON } from '../request';

/** A problem that a firm from outside the project recorded. */
interface OutsideProblem {
  id?: Id;
}

const account = () => `/safety/problemAccount/${storage.getTenantId()}`;

const setState = (address: string, state: number, { id }: OutsideProblem = {}) =>
  requestJSON(`${account()}/${address}`, { method: 'POST', body: JSON.stringify({ state, id }) });

/** A bill was made from the problem. */
export const submitThirdInspectionById = (problem?: OutsideProblem) =>
  setState('appUpdateRectificationInfo', 3, problem);

/** A review closed the bill that was made from the problem. */
export const closeThirdInspectionById = (problem?: OutsideProblem) =>
  setState('appUpdateRectificationInfoById', 2, problem);

/** The bill that was made from the problem is gone. */
export const deleteThirdInspectionById = ({ id }: OutsideProblem = {}) =>
  requestJSON(`${account()}/delete/${id}`, { method: 'GET' });
