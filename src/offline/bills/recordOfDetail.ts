/*
 * Flattens the data of a page into one list record, and data that has no inspectionInfo counts as
 * the record itself.
 */
import type { MeasurementBill } from '#/services/measurement';
import { withResults } from '#/services/measurement/changes';
import type { ListedBill } from './downloads/BillStore';

/** The record as lists show it, from the data that its page shows. */
export const recordOfDetail = (detail: unknown): Partial<ListedBill> => {
  const { inspectionInfo = detail, progressInfos } = Object(detail) as { inspectionInfo?: unknown } & Pick<
    Partial<MeasurementBill>,
    'progressInfos'
  >;
  // Object() turns null into an empty object, so a missing detail gives an empty record.
  const record: Partial<MeasurementBill['inspectionInfo']> = Object(inspectionInfo);
  if (!record.items || !progressInfos) return record as Partial<ListedBill>;
  // Steps are laid over the items in order, so later results build on earlier ones.
  const items = progressInfos.reduce((latest, step) => withResults(latest, step.items ?? []), record.items);
  return { ...record, items } as Partial<ListedBill>;
};
