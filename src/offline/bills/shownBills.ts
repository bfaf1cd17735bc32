import type { Id } from '#/core/ids';
import type { BillInfo } from '#/services/bills';
import { userFolder } from '../fileStore';

const shown = new Map<string, Map<string, BillInfo>>();

const of = (service: string): Map<string, BillInfo> => {
  const key = `${userFolder()} ${service}`;
  const bills = shown.get(key) ?? new Map<string, BillInfo>();
  shown.set(key, bills);
  return bills;
};

/** The bills that lists have shown since the client began. */
export const shownBills = {
  all: (service: string): BillInfo[] => [...of(service).values()],
  add: (service: string, bills: readonly BillInfo[] = []): void => {
    for (const bill of bills) of(service).set(String(bill.id), bill);
  },
  /** One that has changed is shown anew by the next list, if it still exists. */
  drop: (service: string, id: Id): void => void of(service).delete(String(id)),
};
