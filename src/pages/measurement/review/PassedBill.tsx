import { toQcStateShow } from '#/core/constants';
import { t } from '#/core/i18n';
import { Notice } from '#/records';
import type { MeasurementBill } from '#/services/measurement';
import { MeasurementDetailView } from '../detail/MeasurementDetailView';

/** A bill that no longer needs a review: another user was faster, or the reply to the submission was lost. */
export const PassedBill = ({ bill }: { bill: MeasurementBill }) => (
  <>
    <Notice text={t('该单据已更新为“{{state}}”，无需再提交', { state: t(toQcStateShow(bill.inspectionInfo)) })} />
    <MeasurementDetailView bill={bill} readonly />
  </>
);
