/*
 * Turns one bill into a card by combining its data with what the feature supplies: the state, the
 * subject, the names of types and the permitted actions. A press opens the bill with the whole
 * list row, not just the bill. The type is flagged only if it is not the ordinary quality
 * inspection.
 */
import { spotOf } from '#/choosers/places/placeOf';
import { formatUnixtimestamp, TYPE_CODE_QUALITY_INSPECTION } from '#/core/constants';
import { t } from '#/core/i18n';
import { RecordCard } from '#/records';
import { RecordSummary } from '#/records/RecordSummary';
import type { BillInfo } from '#/services/bills';
import type { ListRow } from '#/widgets/lists/sections';
import { type BillFeature, billActions, openBill, stateOfBill } from '..';

/**
 * The feature is left out here and added by `BillListItem`, so a wrapper with a fixed feature can
 * use these props as they are.
 */
export interface BillListItemProps {
  item: ListRow<BillInfo>;
}

/** The card of a bill, for lists, to-dos and messages. */
export function BillListItem({ feature, item }: BillListItemProps & { feature: BillFeature }) {
  const { value: bill } = item;
  const { inspectionType, description, files, videos } = bill;
  return (
    <RecordCard
      title={formatUnixtimestamp(bill.updateTime)}
      {...stateOfBill(feature, bill)}
      note={bill.sourceModuleName}
      label={description}
      flag={inspectionType === TYPE_CODE_QUALITY_INSPECTION ? undefined : t(feature.types[inspectionType]?.name ?? '')}
      actions={billActions(feature, bill)}
      onPress={() => openBill(feature, item)}
    >
      <RecordSummary
        files={files}
        videos={videos}
        text={description}
        note={[spotOf(bill), feature.subjectOf(bill)].filter(Boolean).join(' · ')}
      />
    </RecordCard>
  );
}
