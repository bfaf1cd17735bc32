/*
 * Renders one card per record and flags the items whose readings are still kept unsaved. The same
 * key is used to ask for the unsaved items and to look each card up in the answer.
 */
import type { Id } from '#/core/ids';
import { storage } from '#/core/session';
import type { MeasurementItemRecord } from '#/services/measurement';
import { readingsKey, useUnsaved } from '../bill/keptReadings';
import { ItemCard } from '../items/ItemCard';

interface Props {
  billId: Id;
  records: readonly MeasurementItemRecord[];
  isReview?: boolean;
}

/** The cards of the items in a bill or its review. A press opens the readings. */
export function ItemCards({ billId: id, records, isReview }: Props) {
  const keyOf = ({ itemId }: MeasurementItemRecord) => readingsKey(id, itemId, isReview);
  const unsaved = useUnsaved(records.map(keyOf));
  const measure = ({ itemId }: MeasurementItemRecord) =>
    storage.pushNext(null, 'MeasurementRecordAddPage', { id, itemId, isReview });
  // While `unsaved` is undefined, the flag is undefined too, so cards appear without waiting for
  // it.
  return records.map((record) => (
    <ItemCard
      key={record.itemId}
      record={record}
      isUnsaved={unsaved?.has(keyOf(record))}
      onMeasure={() => measure(record)}
    />
  ));
}
