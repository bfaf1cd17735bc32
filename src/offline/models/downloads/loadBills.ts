import type { Id } from '#/core/ids';
import { logError } from '#/core/log';
import { getPartials, loadMeasured } from '#/services/measurement';
import { getModelElementProperty } from '#/services/models';
import { getBluePrintDots, getElements } from '#/services/quality';
import { getSafetyBluePrintDots, getSafetyElements } from '#/services/safety';
import { type OfflineProjectDataStore, projectDataKeys } from '../OfflineProjectDataStore';

/** What was measured on a model, works by works; asking for it keeps it. */
const keepMeasured = async (projectId: Id, fileId: Id) => {
  for (const { id } of (await getPartials())?.data ?? []) await loadMeasured(projectId, fileId, id, () => undefined);
  return undefined;
};

const onModels = [getElements, getSafetyElements, keepMeasured];
const onDrawings = [getBluePrintDots, getSafetyBluePrintDots];

/**
 * Has the device keep the bills on a file, and what a model says of their elements. The file opens without them; somebody
 * may not see those of every kind.
 */
export const loadBills = async (data: OfflineProjectDataStore, isModel: boolean, versionId: Id, fileId: Id) => {
  const { projectId } = data;
  for (const load of isModel ? onModels : onDrawings) {
    try {
      const bills = (await load(projectId, fileId))?.data ?? [];
      const elements = new Set(isModel ? bills.flatMap(({ elementId }) => elementId ?? []) : []);
      for (const elementId of elements) {
        const element = [projectId, versionId, fileId, elementId] as const;
        const reply = await getModelElementProperty(...element);
        if (reply?.data) await data.updateJson(projectDataKeys.elementProperty(...element), reply);
      }
    } catch (error) {
      logError('bills on a drawing or model', error);
    }
  }
};
