import type { Id } from '#/core/ids';
import { storage } from '#/core/session';
import { getElementIdsByModelId, getListByElementIds, type MeasuredElement } from '#/services/measurement';
import { requireData } from '#/services/request';

/** The server takes the ids in the address, which has an end. */
const AT_ONCE = 20;

/** Calls back with the results of some elements at a time, as they come. */
export const loadMeasured = async (
  modelId: Id,
  partialId: Id,
  onResults: (elements: MeasuredElement[]) => void,
): Promise<void> => {
  const projectId = storage.loadProject();
  const ids = requireData(await getElementIdsByModelId(projectId, modelId, partialId)) ?? [];
  const batches = Array.from({ length: Math.ceil(ids.length / AT_ONCE) }, (_, index) =>
    ids.slice(index * AT_ONCE, (index + 1) * AT_ONCE),
  );
  await Promise.all(
    batches.map(async (batch) =>
      onResults(requireData(await getListByElementIds(projectId, modelId, partialId, batch)) ?? []),
    ),
  );
};
