import { BILL_TYPE_ITEM_RECTIFY } from '#/core/constants';
import type { Id } from '#/core/ids';
import { roundAfter } from '#/records';

interface WithHistory {
  progressInfos?: readonly { id?: Id; billType?: string }[];
}

/**
 * Names the round in which the user reviews or rectifies a bill. Several people may review the same round, so only the
 * steps of the other side count.
 */
export const roundOf = ({ progressInfos }: WithHistory, isReview: boolean): Id | undefined =>
  roundAfter(progressInfos?.filter(({ billType }) => (billType === BILL_TYPE_ITEM_RECTIFY) === isReview));
