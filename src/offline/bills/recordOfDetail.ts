import type { ListedBill } from './downloads/BillStore';

/** The record itself, from the data that its page shows. */
export const recordOfDetail = (detail: unknown): Partial<ListedBill> => {
  const { inspectionInfo = detail } = Object(detail) as { inspectionInfo?: unknown };
  return Object(inspectionInfo);
};
