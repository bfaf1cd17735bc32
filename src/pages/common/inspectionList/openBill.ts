import { CREATE_TYPE_RECTIFY, CREATE_TYPE_REVIEW } from '#/core/constants';
import { storage } from '#/core/session';
import type { BillInfo } from '#/services/bills';
import type { ListRow } from '#/widgets/lists/sections';
import { type BillFeature, maySubmit } from '../inspection';

/** Opens the form of the user's own draft, or the page of a bill. */
export const openBill = (feature: BillFeature, item: ListRow<BillInfo>): void => {
  const { pages } = feature;
  storage.pushNext(null, maySubmit(feature, item.value) ? pages.create : pages.detail, { item });
};

/** Opens the page on which a bill is rectified or reviewed. */
export const openFollowUp = ({ pages }: BillFeature, bill: BillInfo, action: 'rectify' | 'review'): void => {
  const { id, inspectionType } = bill;
  storage.pushNext(null, pages.followUp, {
    qualityCheckListId: id,
    createType: action === 'rectify' ? CREATE_TYPE_RECTIFY : CREATE_TYPE_REVIEW,
    inspectionType,
    ...(action === 'review' && { info: bill }),
  });
};
