import { BILL_TYPE_ITEM_INSPECT } from '#/core/constants';
import type { MeasurementBill } from '#/services/measurement';
import { judgeBill } from '../judging';
import { BasicInfo, RectifyInfo } from './BillSections';
import { HistoryBlock } from './HistoryBlock';
import { StateHeader } from './StateHeader';

interface Props {
  bill: MeasurementBill;
  /** Omits all links to other pages. */
  readonly?: boolean;
}

/** A read-only bill: its state, the basic data, the measurement and the later steps. */
export function MeasurementDetailView({ bill, readonly }: Props) {
  const { inspectionInfo: info, progressInfos } = bill;
  const measured = {
    id: info.id,
    billType: BILL_TYPE_ITEM_INSPECT,
    handlerName: info.creatorName,
    handlerTitle: info.inspectionUserTitle,
    commitTime: info.commitTime,
    // Use the original result. A later review or manual decision changes the bill's result, but not what was measured.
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
