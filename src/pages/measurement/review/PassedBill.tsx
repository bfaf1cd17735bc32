import { toQcStateShow } from '#/core/constants';
import { t } from '#/core/i18n';
import { Notice } from '#/records';
import type { OpenedBill } from '../bill/loadBill';
import { MeasurementDetailView } from '../detail/MeasurementDetailView';
import { NotTaken } from '../detail/NotTaken';

/** A bill that no longer needs a review: another user was faster, or the reply to the submission was lost. */
export const PassedBill = ({ bill }: { bill: OpenedBill }) => (
  <>
    <Notice text={t('该单据已更新为“{{state}}”，无需再提交', { state: t(toQcStateShow(bill.inspectionInfo)) })} />
    <NotTaken bill={bill} />
    <MeasurementDetailView bill={bill} readonly />
  </>
);
