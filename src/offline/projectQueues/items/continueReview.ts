import { additionsTo } from '#/services/measurement/changes';
import { idIn } from '#/transport/receipt';
import { getData } from '#/transport/rest';
import type { serverRequests } from '../serverRequests';

/**
 * The server has only one unfinished review of a measurement. If it was begun on another device, a new one would replace
 * all of its readings. This returns a change that only adds the items measured here.
 */
export const continueReview = async (
  { begunAt, url }: { begunAt?: string; url: string },
  body: string | undefined,
  { ask }: ReturnType<typeof serverRequests>,
) => {
  if (!begunAt || !body) return undefined;
  const id = idIn((await ask((options) => getData(begunAt, {}, options))).data);
  if (id === undefined) return undefined;
  return { id, url: `${url}/${id}`, body: JSON.stringify(additionsTo(id, JSON.parse(body))) };
};
