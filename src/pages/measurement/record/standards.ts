import type { Id } from '#/core/ids';
import { logError } from '#/core/log';
import { getMeasurementItem, type ItemStandard } from '#/services/measurement';
import { isUnanswered } from '#/transport/RequestError';
import { requireData } from '#/transport/request';

/** How an item is judged now; without a network, how it was when somebody asked last. */
export async function loadStandard(itemId: Id): Promise<ItemStandard> {
  try {
    return requireData(await getMeasurementItem(itemId));
  } catch (error) {
    if (!isUnanswered(error)) throw error;
    return requireData(await getMeasurementItem(itemId, true));
  }
}

/** Whoever chooses items may measure them where there is no network. */
export const fetchStandards = (itemIds: readonly Id[]): void => {
  for (const itemId of itemIds) loadStandard(itemId).catch((error) => logError('standard of an item', error));
};
