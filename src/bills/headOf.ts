import { spotOf } from '#/choosers/places/placeOf';
import { QC_STATE_DELAYED } from '#/core/constants';
import { t } from '#/core/i18n';
import type { HeadEntry } from '#/records';
import type { BillDetail } from '#/services/bills';

/** Shown above the form for rectifying or reviewing: the problem, and the last reply to it. */
export const headOf = ({ inspectionInfo: bill, progressInfos = [] }: BillDetail): HeadEntry[] => {
  const last = progressInfos.at(-1);
  // If there are several deadlines, the newest one applies.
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
