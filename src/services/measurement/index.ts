import type { Id } from '#/core/ids';
import * as api from './api';

export * from './api';

/** A bill with all steps after its measurement. A new bill has an empty list. */
export const getMeasurementInventoryDetail: typeof api.getMeasurementInventoryDetail = async (
  projectId: Id,
  id: Id,
) => {
  const reply = await api.getMeasurementInventoryDetail(projectId, id);
  return reply?.data && { ...reply, data: { ...reply.data, progressInfos: reply.data.progressInfos ?? [] } };
};

/** Callers of the service name the bill first, as for other bills. */
export const deleteMeasurementRectification = (_billId: Id, projectId: Id, rectificationId: Id) =>
  api.deleteMeasurementRectification(projectId, rectificationId);
export const deleteMeasurementReview = (_billId: Id, projectId: Id, reviewId: Id) =>
  api.deleteMeasurementReview(projectId, reviewId);

/** The ids are part of the address, whose length is limited. */
const AT_ONCE = 20;

export const inBatches = (ids: Id[]): Id[][] =>
  Array.from({ length: Math.ceil(ids.length / AT_ONCE) }, (_, index) =>
    ids.slice(index * AT_ONCE, (index + 1) * AT_ONCE),
  );

/** Passes on the results batch by batch, as they arrive. */
export const loadMeasured = async (
  projectId: Id,
  modelId: Id,
  partialId: Id,
  onResults: (elements: api.MeasuredElement[]) => void,
): Promise<void> => {
  const batches = inBatches(await api.getElementIdsByModelId(projectId, modelId, partialId));
  await Promise.all(
    batches.map(async (batch) => onResults(await api.getListByElementIds(projectId, modelId, partialId, batch))),
  );
};
