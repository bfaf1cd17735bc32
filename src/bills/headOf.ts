import { spotOf } from '#/choosers/places/placeOf';
import { QC_STATE_DELAYED } from '#/core/constants';
import { t } from '#/core/i18n';
import type { HeadEntry } from '#/records';
import type { BillDetail } from '#/services/bills';

/** What somebody acts on who rectifies or reviews: the problem, and what was last said about it. */
export const headOf = ({ inspectionInfo: bill, progressInfos = [] }: BillDetail): HeadEntry[] => {
  const last = progressInfos.at(-1);
  // Of several deadlines the newest counts.
  const { lastRectificationDate } = progressInfos.findLast((step) => step.lastRectificationDate) ?? bill;
  const { description, files, videos, qcState } = bill;
  const problem: HeadEntry = {
    text: description,
    files,
    videos,
    place: spotOf(bill),
    deadline: lastRectificationDate,
    isOverdue: qcState === QC_STATE_DELAYED,
  };
  if (!last) return [problem];
  const { billType, handlerName = '', ...answer } = last;
  const { description: text, files: photos, videos: recorded } = answer;
  return [problem, { title: `${t(billType)} ${handlerName}`, text, files: photos, videos: recorded }];
};
