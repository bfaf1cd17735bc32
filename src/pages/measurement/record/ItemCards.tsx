import type { Id } from '#/core/ids';
import { storage } from '#/core/session';
import type { MeasurementItemRecord } from '#/services/measurement';
import { ItemCard } from '../items/ItemCard';

interface Props {
  billId: Id;
  records: readonly MeasurementItemRecord[];
  isReview?: boolean;
}

/** The items of a bill or its review; each leads to its readings. */
export const ItemCards = ({ billId: id, records, isReview }: Props) =>
  records.map((record) => (
    <ItemCard
      key={record.itemId}
      record={record}
      onMeasure={() => storage.pushNext(null, 'MeasurementRecordAddPage', { id, itemId: record.itemId, isReview })}
    />
  ));
