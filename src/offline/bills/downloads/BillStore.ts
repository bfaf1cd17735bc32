import type { Id } from '#/core/ids';
import { withoutNulls } from '#/core/withoutNulls';
import { exists } from '#/platform/storage/files';
import type { LocalTableBase, TableRow } from '#/platform/storage/table';
import { OfflineBillData, userFolder } from '../../dataFolders';
import { ProjectTable } from '../../models/ProjectTable';

/** What can be downloaded by a condition. These names are also stored on the device. */
export type BillKind = 'quality' | 'security' | 'measurement' | 'inspectionForms';

/** The type of the forms about each kind of bill, in the queue of unsent forms. */
export const dataTypes: Record<BillKind, string> = {
  quality: 'quality',
  security: 'safety',
  measurement: 'measurement',
  inspectionForms: 'inspectionForm',
};

/** Some types cannot be downloaded by a condition, for example patrols. They come with the to-dos. */
export const kindOf = (dataType: string): BillKind | undefined =>
  (Object.keys(dataTypes) as BillKind[]).find((kind) => dataTypes[kind] === dataType);

/** A record as the server lists it. */
export interface ListedBill {
  id: Id;
  updateTime?: number | null;
  [member: string]: unknown;
}

interface BillRow extends TableRow {
  kind: string;
  updateTime: string;
  /** JSON text with the names under which its details and photos are stored. */
  names: string;
}

const columns = ['kind', 'updateTime', 'names'] as const;

/** The bills of each kind that were listed last, with the state in which the table was. */
const listed = new Map<BillKind, { state: string; bills: Promise<unknown> }>();

const keyOf = (kind: BillKind, id: Id) => `${kind}_${id}`;

/**
 * The bills that the current user has downloaded from the current project, as they were on the server. Offline changes
 * are in the queue of forms, so neither a download nor clearing can affect them.
 */
export class BillStore extends ProjectTable<BillRow> {
  private readonly data = OfflineBillData(userFolder());

  constructor() {
    super('downloadedBills', columns);
  }

  protected override async dropLost(rows: LocalTableBase<BillRow>): Promise<void> {
    if (!(await exists(this.data.folder))) await rows.clear();
  }

  async save(kind: BillKind, bill: ListedBill, names: readonly string[]): Promise<void> {
    const { id, updateTime } = bill;
    await (await this.table()).updateData({
      key: keyOf(kind, id),
      value: JSON.stringify(withoutNulls(bill)),
      kind,
      updateTime: String(updateTime ?? ''),
      names: JSON.stringify(names),
    });
  }

  /** Whether the device has the latest version of a bill. */
  async isCurrent(kind: BillKind, { id, updateTime }: ListedBill): Promise<boolean> {
    const row = (await this.table()).query(keyOf(kind, id));
    return !!row && !!updateTime && row.updateTime === String(updateTime);
  }

  /**
   * The bills of one kind, the last changed first. They are read again only after a change, so callers must not modify
   * them.
   */
  async list<Bill = ListedBill>(kind: BillKind): Promise<readonly Bill[]> {
    const table = await this.table();
    const state = `${this.name} ${table.version()}`;
    let known = listed.get(kind);
    if (known?.state !== state) {
      const rows = table.queryDataAllJson('', ['kind = ?', kind]);
      // To sort whole bills, the database would write them to a temporary file.
      const byTime = (a: ListedBill, b: ListedBill) => Number(b.updateTime ?? 0) - Number(a.updateTime ?? 0);
      // Earlier versions have stored null values. Looking for them in all bills takes as long as reading the bills.
      const hasNulls = table.getCount(["kind = ? AND instr(value, 'null')", kind]) > 0;
      const read = (bills: unknown) => (hasNulls ? withoutNulls(bills) : bills) as ListedBill[];
      known = { state, bills: rows.then((bills) => read(bills).sort(byTime)) };
      listed.set(kind, known);
    }
    return known.bills as Promise<readonly Bill[]>;
  }

  async find<Bill = ListedBill>(kind: BillKind, id: Id): Promise<Bill | null> {
    return (await this.table()).queryDataValueJson<Bill>(keyOf(kind, id));
  }

  async count(kind: BillKind): Promise<number> {
    return (await this.table()).getCount(['kind = ?', kind]);
  }

  /** Removes one bill from the device. Its photos are removed when bills are cleared the next time. */
  async remove(kind: BillKind, id: Id): Promise<void> {
    await this.delete(keyOf(kind, id));
  }

  /** Removes the bills of one kind and their photos, except those that are still needed. */
  async drop(kind: BillKind, isNeeded: (id: Id) => boolean): Promise<void> {
    const table = await this.table();
    const rows = await table.queryDataAll('', ['kind = ?', kind]);
    for (const row of rows) {
      const { id }: ListedBill = JSON.parse(row.value ?? '{}');
      if (!isNeeded(id)) await table.delete(row.key);
    }
    // Several bills may have the same photo.
    const names = (await table.queryDataAll()).flatMap((row): string[] => JSON.parse(row.names));
    await this.data.keepOnly(names);
  }
}
