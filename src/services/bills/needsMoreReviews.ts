import { sameId } from '#/core/ids';
import { storage } from '#/core/session';
import type { BillInfo } from './billRecords';

/** Whether a bill stays open after the user has accepted its rectification, because others have to accept it, too. */
export const needsMoreReviews = ({ multiReview, reviewers = [] }: BillInfo): boolean =>
  Boolean(multiReview) && reviewers.some(({ userId, reviewed }) => !reviewed && !sameId(userId, storage.getMemberId()));
