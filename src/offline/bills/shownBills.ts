import type { Id } from '#/core/ids';
import type { BillDetail, BillInfo } from '#/services/bills';
import { userFolder } from '../fileStore';

interface Shown {
  rows: Map<string, { id: Id }>;
  details: Map<string, unknown>;
}

/** What is checked at the places of a type stands here beside the records, by the id of the type. */
export const PROCEDURES = 'procedures';

const shown = new Map<string, Shown>();
let owner = '';

/** Whoever goes to another project leaves them behind: what is sent meanwhile changes them. */
const of = (dataType: string): Shown => {
  if (owner !== userFolder()) shown.clear();
  owner = userFolder();
  const known = shown.get(dataType) ?? { rows: new Map(), details: new Map() };
  shown.set(dataType, known);
  return known;
};

/** The records that lists and pages have shown since the user came to the project. */
export const shownBills = {
  all: <Row extends { id: Id } = BillInfo>(dataType: string): Row[] => [...of(dataType).rows.values()] as Row[],
  add: (dataType: string, rows: readonly { id: Id }[] = []): void => {
    for (const row of rows) of(dataType).rows.set(String(row.id), row);
  },
  /** Whoever loses the network goes on with the record in sight. */
  detail: <Detail = BillDetail>(dataType: string, id: Id): Detail | undefined =>
    of(dataType).details.get(String(id)) as Detail | undefined,
  open: (dataType: string, id: Id, detail: unknown): void => void of(dataType).details.set(String(id), detail),
  /** One that has changed is shown anew by the next list, if it still exists. */
  drop: (dataType: string, id: Id): void => {
    const { rows, details } = of(dataType);
    rows.delete(String(id));
    details.delete(String(id));
  },
};
