import {
  BILL_TYPE_ITEM_SUBMIT,
  QC_STATE_DELAYED,
  QC_STATE_DELAYED_UNREVIEWED,
  QC_STATE_STAGED,
  QC_STATE_UNRECTIFIED,
  QC_STATE_UNREVIEWED,
  TYPE_NEW_NAME,
} from '#/core/constants';
import { t } from '#/core/i18n';
import type { Id } from '#/core/ids';
import { type ActionTable, actionsIn, deleteAction, type Offer, type RecordAction, waitingActions } from '#/records';
import { isMe } from '#/rights/persons';
import type { BillInfo } from '#/services/bills';
import type { BillFeature } from '../feature';
import { openFollowUp } from './openBill';
import { mayDelete, mayRectify, mayReview, maySubmit } from './permissions';
import { removeBill } from './removeBill';
import { submitDraft } from './submitDraft';

/** Actions that a page performs in its own way. */
interface OwnWays {
  remove?: () => void;
  /** Only set if the whole bill is loaded. */
  edit?: () => void;
  /** Called after the deletion of an unsent bill, which only this device knew. */
  onGone?: () => void;
  /** The project of the bill, if it is not the current one. */
  projectId?: Id;
}

/** The user's actions for a bill, on its card or its page. */
export const billActions = (feature: BillFeature, bill: BillInfo, own: OwnWays = {}): RecordAction[] => {
  const waiting = waitingActions(feature.key, bill.id, own.onGone);
  if (waiting) return waiting;
  const remove: Offer<BillInfo> = () =>
    mayDelete(feature, bill, own.projectId) &&
    deleteAction(own.remove ?? (() => void removeBill(feature, bill)), bill.description);
  // In a list, users can only delete their own drafts. On the page of a draft, the rights alone decide.
  const removeDraft: Offer<BillInfo> = () => (own.remove || isMe(bill.creatorId)) && remove(bill);
  const submit: Offer<BillInfo> = () =>
    maySubmit(feature, bill) && {
      text: t(BILL_TYPE_ITEM_SUBMIT),
      tone: 'main',
      // A card does not show the whole bill, so ask before it is submitted.
      question: { title: t('是否提交该单据？'), text: bill.description ?? '', confirm: t('提交') },
      onPress: () => void submitDraft(feature, bill),
    };
  const edit: Offer<BillInfo> = () => own.edit && { text: t('编辑'), tone: 'second', onPress: own.edit };
  const rectify: Offer<BillInfo> = () =>
    mayRectify(feature, bill) && {
      text: t(TYPE_NEW_NAME[0]),
      tone: 'main',
      onPress: () => openFollowUp(feature, bill, 'rectify'),
    };
  const review: Offer<BillInfo> = () =>
    mayReview(feature, bill) && {
      text: t(TYPE_NEW_NAME[1]),
      tone: 'main',
      onPress: () => openFollowUp(feature, bill, 'review'),
    };
  const table: ActionTable<BillInfo> = {
    [QC_STATE_STAGED]: [removeDraft, submit],
    [QC_STATE_UNRECTIFIED]: [remove, edit, rectify],
    [QC_STATE_DELAYED]: [remove, edit, rectify],
    [QC_STATE_UNREVIEWED]: [remove, review],
    [QC_STATE_DELAYED_UNREVIEWED]: [remove, review],
    other: [remove],
  };
  return actionsIn(table, bill.qcState, bill);
};
