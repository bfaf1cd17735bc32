import type { Id } from '#/core/ids';
import { logError } from '#/core/log';
import { inOrder } from '#/platform/inOrder';
import { userFolder } from '../../dataFolders';
import type { FormTask } from '../../projectQueues';
import { ItemStore } from '../../projectQueues/ItemStore';
import { onePerFolder } from '../../runner';

/** A record as the server lists it. */
export interface Row {
  id: Id;
  updateTime?: number;
}

/** A form that the server has stored, and the time of the version that it has changed. */
export type SentForm = FormTask & { since?: number };

/** What the client knows about a record since its start, and the changes that the user has made to it. */
export interface Entry {
  /** The key of the entry on the device. */
  id: string;
  dataType: string;
  recordId: Id;
  /** The record from its last list or page. */
  row?: Row;
  /** The full record from its page. This is not stored here, but with the copies. */
  detail?: unknown;
  /** In order. A change is removed when the copies on the device contain it. */
  changes: SentForm[];
  /** Whether the entry is stored for the next start. */
  isKept?: boolean;
}

export class Entries {
  private readonly known = new Map<string, Entry>();
  private readonly store: ItemStore<Entry>;
  private loading?: Promise<void>;

  constructor(folder: string) {
    this.store = new ItemStore(folder, 'records');
  }

  /** Entries that cannot be read are deleted, so that new ones can be stored. The copies are still used. */
  load(): Promise<void> {
    this.loading ??= this.store.load().then(
      (entries) => {
        for (const entry of entries) this.known.set(entry.id, entry);
      },
      async (error) => {
        logError('what is known of records', error);
        await this.store.clear().catch((reason) => logError('damaged entries', reason));
      },
    );
    return this.loading;
  }

  all(): Entry[] {
    return [...this.known.values()];
  }

  of(dataType: string): Entry[] {
    return this.all().filter((entry) => entry.dataType === dataType);
  }

  find(dataType: string, recordId: Id): Entry | undefined {
    return this.known.get(`${dataType}_${recordId}`);
  }

  /** The entry of a record. It is created if there is none. */
  at(dataType: string, recordId: Id): Entry {
    const id = `${dataType}_${recordId}`;
    const entry = this.known.get(id) ?? { id, dataType, recordId, changes: [] };
    this.known.set(id, entry);
    return entry;
  }

  /** Stores an entry, or removes it from the device. */
  async keep(entry: Entry, isKept: boolean): Promise<void> {
    if (!isKept && !entry.isKept) return;
    entry.isKept = isKept;
    await (isKept ? this.store.save({ ...entry, detail: undefined }) : this.store.remove(entry.id));
  }

  async forget(entry: Entry): Promise<void> {
    this.known.delete(entry.id);
    await this.keep(entry, false);
  }
}

const entriesOf = onePerFolder((folder) => new Entries(folder));
const turns = inOrder();

/**
 * Runs `work` with the entries of the current project, or of the project of a folder. Calls run one after the other, so
 * each sees the results of the earlier ones.
 */
export const withEntries = <Result>(
  work: (entries: Entries) => Result | Promise<Result>,
  folder = userFolder(),
): Promise<Result> =>
  turns(folder, async () => {
    const entries = entriesOf(folder);
    await entries.load();
    return work(entries);
  });

/** Whether the first version of a record is older than the other one. Some records have no times. */
export const isOlder = (version: Partial<Row> | undefined, other: Partial<Row> | undefined): boolean =>
  Number(version?.updateTime) < Number(other?.updateTime);

/** Whether the server's version of a record does not contain a sent form yet. */
export const isMissingFrom = ({ since }: SentForm, { updateTime }: Partial<Row>): boolean =>
  since === undefined || since >= Number(updateTime);

/** A form that has deleted its record. */
export const isDeletion = ({ method }: FormTask): boolean => method.toUpperCase() === 'DELETE';
