import type { Id } from '#/core/ids';
import { exists } from '#/platform/storage/files';
import type { LocalTableBase, TableRow } from '#/platform/storage/table';
import { OfflineBillData, userFolder } from '../fileStore';
import { ProjectTable } from '../models/ProjectTable';

/** What can be downloaded by condition; the names are stored on the device. */
export type BillKind = 'quality' | 'security' | 'measurement' | 'inspectionForms';

/** Under which name the forms about a kind of bills wait to be sent. */
export const dataTypes: Record<BillKind, string> = {
  quality: 'quality',
  security: 'safety',
  measurement: 'measurement',
  inspectionForms: 'inspectionForm',
};

/** Patrols, for one, cannot be downloaded so: they are taken along as to-dos. */
export const kindOf = (dataType: string): BillKind | undefined =>
  (Object.keys(dataTypes) as BillKind[]).find((kind) => dataTypes[kind] === dataType);

/** A record as the server's lists know it. */
export interface ListedBill {
  id: Id;
  updateTime?: number | null;
  [member: string]: unknown;
}

interface BillRow extends TableRow {
  kind: string;
  updateTime: string;
  /** JSON text: under which names its details and photos are kept. */
  names: string;
}

const columns = ['kind', 'updateTime', 'names'] as const;

const keyOf = (kind: BillKind, id: Id) => `${kind}_${id}`;

/**
 * The bills that the present user has downloaded from the present project. They are as the server had them: what is done
 * to one without a network stands in the queue of forms, so that no download and no cleaning can touch it.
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
      value: JSON.stringify(bill),
      kind,
      updateTime: String(updateTime ?? ''),
      names: JSON.stringify(names),
    });
  }

  /** Whether the device has a bill as the server last changed it. */
  async isCurrent(kind: BillKind, { id, updateTime }: ListedBill): Promise<boolean> {
    const row = (await this.table()).query(keyOf(kind, id));
    return !!row && !!updateTime && row.updateTime === String(updateTime);
  }

  /** Those of a kind, the one that was changed last first. */
  async list<Bill = ListedBill>(kind: BillKind): Promise<Bill[]> {
    return (await this.table()).queryDataAllJson<Bill>('ORDER BY updateTime DESC', ['kind = ?', kind]);
  }

  async find<Bill = ListedBill>(kind: BillKind, id: Id): Promise<Bill | null> {
    return (await this.table()).queryDataValueJson<Bill>(keyOf(kind, id));
  }

  async count(kind: BillKind): Promise<number> {
    return (await this.table()).getCount(['kind = ?', kind]);
  }

  /** Takes one bill off the device; its photos go with the next cleaning. */
  async remove(kind: BillKind, id: Id): Promise<void> {
    await this.delete(keyOf(kind, id));
  }

  /** Takes the bills of a kind off the device, with their photos, but for those that are still needed. */
  async drop(kind: BillKind, isNeeded: (id: Id) => boolean): Promise<void> {
    const table = await this.table();
    const rows = await table.queryDataAll('', ['kind = ?', kind]);
    for (const row of rows) {
      const { id }: ListedBill = JSON.parse(row.value ?? '{}');
      if (!isNeeded(id)) await table.delete(row.key);
    }
    // A photo may stand on several bills.
    const names = (await table.queryDataAll()).flatMap((row): string[] => JSON.parse(row.names));
    await this.data.keepOnly(names);
  }
}
