import { type Id, sameId } from '#/core/ids';
import { reachesServer } from '#/transport/network/connection';
import { query } from '#/transport/query';
import { requestJSON } from '#/transport/request';
import { checkTypes, isGroup, loadCheckCatalogue, standardOf } from './checkCatalogue';

interface Wanted {
  /** Set to load only this item. */
  checkpointId?: Id;
  businessTypeId?: Id;
}

/** The catalogue knows the types of buildings by their names, not by their ids. */
const tagOf = async (businessTypeId: Id) => {
  const path = `/basis/masterData/basicData/${businessTypeId}?${query({ entityType: 'BusinessTypeDict' })}`;
  const reply = await requestJSON<{ props?: { name?: string } }>(path, {
    kind: 'copyFirst',
  });
  return reply?.data?.props?.name ?? '';
};

/** The quality checkpoints of tenants that keep them in the check catalogue. */
export const loadCatalogueCheckpoints = async ({ checkpointId, businessTypeId }: Wanted) => {
  const tag = businessTypeId && reachesServer() ? await tagOf(businessTypeId) : undefined;
  const entries = await loadCheckCatalogue(checkTypes.quality, tag);
  return entries
    .filter((entry) => !checkpointId || (entry.type === 'item' && sameId(entry.id, checkpointId)))
    .map((entry) => ({
      ...entry,
      ...standardOf(entry),
      ...(isGroup(entry) && { hasContent: true }),
      code: String(entry.id),
      requirement: entry.requirementName || entry.checkItemGuide,
    }));
};
