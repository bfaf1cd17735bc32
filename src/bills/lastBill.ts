/*
 * Keeps values of a sent bill on the device and offers them to the next one. `rememberBill` stores
 * them for each feature and `lastBill` reads them back. Both pass them through `lastValues`, so a
 * deadline that has expired or a setting that was switched off since then is respected on reading
 * too.
 */
import { daysFromToday } from '#/core/days';
import { LocalDataCacheModule } from '#/core/kept/localDataCache';
import type { BillBody } from '#/services/bills';
import type { BillFeature } from './feature';
import { rememberPlace } from './lastPlace';

/** The values that the next bill takes over from the last one. */
type LastBill = Pick<
  BillBody,
  | 'lastRectificationDate'
  | 'constructionCompanyId'
  | 'constructionCompanyName'
  | 'responsibleUserId'
  | 'responsibleUserName'
  | 'responsibleUserTitle'
  | 'reviewers'
>;

const MODULE = 'inspection';

/**
 * A deadline of today still counts; a missing one or 0 does not.
 */
const isNotPast = (deadline: LastBill['lastRectificationDate']) => !!deadline && daysFromToday(deadline) >= 0;

/**
 * The tenant decides which values the next bill starts with. A responsible person is only kept together with the firm.
 */
const lastValues = (feature: BillFeature, bill: LastBill): LastBill => {
  const { form } = feature.config();
  const { constructionCompanyId, responsibleUserId, lastRectificationDate } = bill;
  const takesFirm = Boolean(form.inspectionConstructionCompany.saveLast && constructionCompanyId);
  return {
    ...(form.lastRectificationDate.saveLast && isNotPast(lastRectificationDate) && { lastRectificationDate }),
    ...(takesFirm && { constructionCompanyId, constructionCompanyName: bill.constructionCompanyName }),
    ...(takesFirm &&
      form.inspectionResponsibleUserName.saveLast &&
      responsibleUserId && {
        responsibleUserId,
        responsibleUserName: bill.responsibleUserName,
        responsibleUserTitle: bill.responsibleUserTitle,
      }),
    ...(form.reviewers.saveLast && bill.reviewers?.length && { reviewers: bill.reviewers }),
  };
};

export const rememberBill = (
  feature: BillFeature,
  bill: Omit<BillBody, 'files' | 'videos' | 'attachmentFiles'>,
): void => {
  // The place is remembered even for features that keep no other values.
  rememberPlace(bill);
  const values = feature.remembersLastBill ? lastValues(feature, bill) : {};
  // If nothing may be kept, the values stored earlier stay.
  if (Object.keys(values).length) LocalDataCacheModule.setModuleData(feature.key, MODULE, values);
};

/**
 * Gives an empty object, never `undefined`, so callers can spread the result.
 */
export const lastBill = (feature: BillFeature): LastBill =>
  feature.remembersLastBill
    ? lastValues(feature, LocalDataCacheModule.getModuleData<LastBill>(feature.key, MODULE, {}))
    : {};
