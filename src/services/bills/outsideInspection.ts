import type { Id } from '#/core/ids';
import { storage } from '#/core/session';
import { type RequestOptions, requestJSON } from '../transport/request';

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
