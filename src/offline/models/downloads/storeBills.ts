import type { Id } from '#/core/ids';
import { logError } from '#/core/log';
import type { PlacedBill } from '#/services/bills';
import { inBatches, measurementPaths } from '#/services/measurement';
import { elementPropertyPath } from '#/services/models';
import { qualityRequests } from '#/services/quality/api';
import { safetyRequests } from '#/services/safety/api';
import { OfflineModelData } from '../../dataFolders';
import type { LoadAndStore } from '../../projectQueues/storingReplies';
import { type OfflineProjectDataStore, projectDataKeys } from '../OfflineProjectDataStore';

type Load = (bring: LoadAndStore, projectId: Id, fileId: Id) => Promise<PlacedBill[]>;

const placed =
  (place: 'onModel' | 'onDrawing', { paths }: Pick<typeof qualityRequests, 'paths'>): Load =>
  (bring, projectId, fileId) =>
    bring(paths[place](projectId, fileId), OfflineModelData);

/** The measurements on a model, loaded for one part of the works at a time. */
const measured: Load = async (bring, ...model) => {
  for (const { id } of await bring<{ id: Id }[]>(measurementPaths.partials)) {
    const ids = await bring<Id[]>(measurementPaths.elements(...model, id), OfflineModelData);
    for (const batch of inBatches(ids)) await bring(measurementPaths.measured(...model, id, batch), OfflineModelData);
  }
  return [];
};

const onModels = [placed('onModel', qualityRequests), placed('onModel', safetyRequests), measured];
const onDrawings = [placed('onDrawing', qualityRequests), placed('onDrawing', safetyRequests)];

/**
 * Stores the bills on a file and the properties of the model elements that they are about. Errors are only logged: the
 * file opens without the bills, and the user may lack the right to see some kinds.
 */
export const storeBills = async (
  data: OfflineProjectDataStore,
  bring: LoadAndStore,
  isModel: boolean,
  versionId: Id,
  fileId: Id,
) => {
  const { projectId } = data;
  for (const load of isModel ? onModels : onDrawings) {
    try {
      const bills = (await load(bring, projectId, fileId)) ?? [];
      const elements = new Set(isModel ? bills.flatMap(({ elementId }) => elementId ?? []) : []);
      for (const elementId of elements) {
        const property = await bring<object>(elementPropertyPath(versionId, fileId, elementId), OfflineModelData);
        await data.updateJson(projectDataKeys.elementProperty(projectId, versionId, fileId, elementId), {
          data: property,
        });
      }
    } catch (error) {
      logError('bills on a drawing or model', error);
    }
  }
};
