import { BILL_TYPE_ITEM_INSPECT } from '#/core/constants';
import type { MeasurementBill } from '#/services/measurement';
import { judgeBill } from '../judging';
import { BasicInfo, RectifyInfo } from './BillSections';
import { HistoryBlock } from './HistoryBlock';
import { StateHeader } from './StateHeader';

interface Props {
  bill: MeasurementBill;
  /** Nothing leads away from here. */
  readonly?: boolean;
}

/** A bill for reading: its state, what it is about, the measurement, and what followed. */
export function MeasurementDetailView({ bill, readonly }: Props) {
  const { inspectionInfo: info, progressInfos } = bill;
  const measured = {
    id: info.id,
    billType: BILL_TYPE_ITEM_INSPECT,
    handlerName: info.creatorName,
    handlerTitle: info.inspectionUserTitle,
    commitTime: info.commitTime,
    // A later review, or somebody's decision, changes the bill but not what was measured.
    isOk: judgeBill(info.items) ?? info.isOk,
    items: info.items,
  };
  return (
    <>
      <StateHeader bill={info} readonly={readonly} />
      <BasicInfo bill={info} />
      <HistoryBlock step={measured} open>
        {info.needRectification && <RectifyInfo bill={info} />}
      </HistoryBlock>
      {progressInfos?.map((step) => (
        <HistoryBlock key={step.id} step={step} />
      ))}
    </>
  );
}
