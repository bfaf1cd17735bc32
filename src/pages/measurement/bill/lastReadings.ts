/*
 * Summarizes a bill for whoever rectifies or reviews it. The items of each later step are merged
 * in order into those of the first measurement, and what hasn't passed after that supplies the
 * readings and files of the first entry. The last step of the history, if there is one, becomes
 * the second.
 */
import { t } from '#/core/i18n';
import type { HeadEntry } from '#/records';
import type { MeasurementBill, MeasurementItemRecord } from '#/services/measurement';
import { withRecords } from '#/services/measurement/changes';
import { isMissing, readingsOf } from '../judging';
import { areaOf } from './texts';

/** The items that failed in their last measurement. */
export const failedItems = ({ inspectionInfo, progressInfos }: MeasurementBill): MeasurementItemRecord[] =>
  progressInfos
    .reduce((latest, { items = [] }) => withRecords(latest, items), inspectionInfo.items ?? [])
    .filter(({ isOk }) => isOk !== true);

const failedReadings = ({ itemName = '', measurementRecords = [] }: MeasurementItemRecord): string => {
  const points = measurementRecords.flatMap(({ areaRecords = [] }) => areaRecords);
  // An item that isn't judged yet counts as failed above, but only points judged as failed are
  // listed.
  const values = points.filter(({ isOk }) => isOk === false).flatMap(readingsOf);
  return [itemName, values.filter((value) => !isMissing(value)).join('、')].filter(Boolean).join('：');
};

/** The summary for a rectification or review: the failed readings, and the last entry of the history. */
export const headOf = (bill: MeasurementBill): HeadEntry[] => {
  const { inspectionInfo: info, progressInfos } = bill;
  const items = failedItems(bill);
  // A later step without a deadline doesn't cancel an earlier one. The bill's own deadline counts
  // only if no step has one.
  const { lastRectificationDate } = progressInfos.findLast((step) => step.lastRectificationDate) ?? info;
  const problem: HeadEntry = {
    text: items.map(failedReadings).join('\n'),
    files: items.flatMap(({ files = [] }) => files),
    place: areaOf(info),
    deadline: lastRectificationDate ?? undefined,
  };
  const last = progressInfos.at(-1);
  if (!last) return [problem];
  const { billType, handlerName = '', description, files } = last;
  return [problem, { title: `${t(billType)} ${handlerName}`, text: description, files }];
};
