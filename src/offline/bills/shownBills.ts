import type { Id } from '#/core/ids';
import type { BillDetail, BillInfo } from '#/services/bills';
import { userFolder } from '../fileStore';

interface Shown {
  bills: Map<string, BillInfo>;
  details: Map<string, BillDetail>;
}

const shown = new Map<string, Shown>();

const of = (service: string): Shown => {
  const key = `${userFolder()} ${service}`;
  const known = shown.get(key) ?? { bills: new Map(), details: new Map() };
  shown.set(key, known);
  return known;
};

/** The bills that lists and pages have shown since the client began. */
export const shownBills = {
  all: (service: string): BillInfo[] => [...of(service).bills.values()],
  add: (service: string, bills: readonly BillInfo[] = []): void => {
    for (const bill of bills) of(service).bills.set(String(bill.id), bill);
  },
  /** Whoever loses the network goes on with the bill in sight. */
  detail: (service: string, id: Id): BillDetail | undefined => of(service).details.get(String(id)),
  open: (service: string, id: Id, detail: BillDetail): void => void of(service).details.set(String(id), detail),
  /** One that has changed is shown anew by the next list, if it still exists. */
  drop: (service: string, id: Id): void => {
    const { bills, details } = of(service);
    bills.delete(String(id));
    details.delete(String(id));
  },
};
