import type { ListedBill } from './downloads/BillStore';

/** The record itself, from the data that its page shows. */
export const infoIn = (detail: unknown): Partial<ListedBill> => {
  const { inspectionInfo = detail } = Object(detail) as { inspectionInfo?: unknown };
  return Object(inspectionInfo);
};
