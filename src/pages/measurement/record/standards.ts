import type { Id } from '#/core/ids';
import { logError } from '#/core/log';
import { getMeasurementItem, type ItemStandard } from '#/services/measurement';
import { isUnanswered } from '#/transport/RequestError';

/** Loads the current standard of an item. Without a network, uses the version that was loaded last. */
export async function loadStandard(itemId: Id): Promise<ItemStandard> {
  try {
    return await getMeasurementItem(itemId);
  } catch (error) {
    if (!isUnanswered(error)) throw error;
    return await getMeasurementItem(itemId, true);
  }
}

/** Loads the standards early, because there may be no network at the place of the measurement. */
export const fetchStandards = (itemIds: readonly Id[]): void => {
  for (const itemId of itemIds) loadStandard(itemId).catch((error) => logError('standard of an item', error));
};
