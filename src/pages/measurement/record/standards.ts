import type { Id } from '#/core/ids';
import { logError } from '#/core/log';
import { formKey } from '#/platform/interruptedForm';
import { getMeasurementItem, type ItemStandard } from '#/services/measurement';
import { requireData } from '#/services/request';

/** What this start of the client has heard, for places without a network. */
const heard = new Map<string, ItemStandard>();
const keyOf = (itemId: Id) => `${formKey.current()}_${itemId}`;

/** How an item is judged now; where the network has gone, how it was when the bill was opened. */
export async function loadStandard(itemId: Id): Promise<ItemStandard> {
  try {
    const item = requireData(await getMeasurementItem(itemId));
    heard.set(keyOf(itemId), item);
    return item;
  } catch (error) {
    const earlier = heard.get(keyOf(itemId));
    if (!earlier) throw error;
    logError('standard of an item', error);
    return earlier;
  }
}

/** Whoever opens a bill may measure its items where there is no network. */
export const fetchStandards = (itemIds: readonly Id[]): void => {
  for (const itemId of itemIds) {
    if (!heard.has(keyOf(itemId))) loadStandard(itemId).catch((error) => logError('standard of an item', error));
  }
};
