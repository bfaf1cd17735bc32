import type { Id } from '#/core/ids';
import * as api from './api/measurement';

export * from './api/measurement';

/** A bill with everything that followed its measurement; nothing has followed a new one. */
export const getMeasurementInventoryDetail: typeof api.getMeasurementInventoryDetail = async (
  projectId: Id,
  id: Id,
) => {
  const reply = await api.getMeasurementInventoryDetail(projectId, id);
  return reply?.data && { ...reply, data: { ...reply.data, progressInfos: reply.data.progressInfos ?? [] } };
};
