import {
  BILL_TYPE_ITEM_DELETE,
  BILL_TYPE_ITEM_QUALIFIED_MANUAL,
  BILL_TYPE_ITEM_SUBMIT,
  QC_STATE_STAGED,
  TYPE_NEW_NAME,
} from '#/core/constants';
import { isMe } from '#/rights/persons';
import type { BillInfo } from '#/services/bills';
import { type BillFeature, mayDelete, mayRectify, mayReview, maySubmit } from '..';

/** What can be done with a bill without opening it, and the text of its button. */
export const cardActions = {
  submit: BILL_TYPE_ITEM_SUBMIT,
  qualify: BILL_TYPE_ITEM_QUALIFIED_MANUAL,
  rectify: TYPE_NEW_NAME[0],
  review: TYPE_NEW_NAME[1],
  delete: BILL_TYPE_ITEM_DELETE,
} as const;

export type CardAction = keyof typeof cardActions;

/** When the user may do something with a bill; what has no rule is never offered. */
export type CardRules<Bill> = { [Action in CardAction]?: (bill: Bill) => boolean };

/** What the user may do with a bill now, the most important first. */
export const actionsOf = <Bill>(bill: Bill, rules: CardRules<Bill>): CardAction[] =>
  (Object.keys(cardActions) as CardAction[]).filter((action) => rules[action]?.(bill));

/** The rules of bills that are rectified and reviewed. */
export const billRules = (feature: BillFeature): CardRules<BillInfo> => ({
  submit: (bill) => maySubmit(feature, bill),
  rectify: (bill) => mayRectify(feature, bill),
  review: (bill) => mayReview(feature, bill),
  // Even who may delete everything leaves the drafts of others alone.
  delete: (bill) => mayDelete(feature, bill) && (bill.qcState !== QC_STATE_STAGED || isMe(bill.creatorId)),
});
