import { CREATE_TYPE_RECTIFY, CREATE_TYPE_REVIEW } from '#/core/constants';
import { t } from '#/core/i18n';
import { type Navigator, storage } from '#/core/session';
import type { BillInfo, BillTypeCode } from '#/services/bills';
import type { ListRow } from '#/widgets/lists/sections';
import type { BillFeature } from '../feature';
import { maySubmit } from './permissions';

/** Opens the form for the user's own drafts, and the page for all other bills. */
export const openBill = (feature: BillFeature, item: ListRow<BillInfo>): void => {
  const { pages } = feature;
  storage.pushNext(null, maySubmit(feature, item.value) ? pages.create : pages.detail, { item });
};

/** The parameters for the form of a new bill. */
export const newBill = ({ types }: BillFeature, type: BillTypeCode) => {
  const { name = '', create = '' } = types[type] ?? {};
  return { qualityType: { code: type, name: t(name) }, qualityTitle: t(create) };
};

/** Opens the form for a new bill. `begin` contains the values that are already chosen. */
export const createBill = (feature: BillFeature, navigation: Navigator, type: BillTypeCode, begin?: object): void =>
  storage.pushNext(navigation, feature.pages.create, { ...newBill(feature, type), ...begin });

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
