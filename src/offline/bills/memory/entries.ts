import type { Id } from '#/core/ids';
import { logError } from '#/core/log';
import { inOrder } from '#/platform/inOrder';
import { userFolder } from '../../fileStore';
import type { FormTask } from '../../projectQueues';
import { ItemStore } from '../../projectQueues/ItemStore';
import { onePerFolder } from '../../runner';

/** A record as the server's lists have it. */
export interface Row {
  id: Id;
  updateTime?: number;
}

/** A form that the server has taken, with the time of the record that it has changed. */
export type SentForm = FormTask & { since?: number };

/** What the client has heard of a record since it began, and what its user has done to it. */
export interface Entry {
  /** Names it on the device. */
  id: string;
  dataType: string;
  recordId: Id;
  /** As a list or a page last had it. */
  row?: Row;
  /** All that its page last had. The device keeps that with its copies. */
  detail?: unknown;
  /** In order, until the device's copies have them. */
  changes: SentForm[];
  /** Whether the device keeps it, for the next start. */
  isKept?: boolean;
}

export class Entries {
  private readonly known = new Map<string, Entry>();
  private readonly store: ItemStore<Entry>;
  private loading?: Promise<void>;

  constructor(folder: string) {
    this.store = new ItemStore(folder, 'records');
  }

  /** Where they cannot be read, the copies still serve. */
  load(): Promise<void> {
    this.loading ??= this.store.load().then(
      (entries) => {
        for (const entry of entries) this.known.set(entry.id, entry);
      },
      (error) => logError('what is known of records', error),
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

  /** The entry of a record, a new one where there is none. */
  at(dataType: string, recordId: Id): Entry {
    const id = `${dataType}_${recordId}`;
    const entry = this.known.get(id) ?? { id, dataType, recordId, changes: [] };
    this.known.set(id, entry);
    return entry;
  }

  /** Has the device keep an entry, or not any more. */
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

/** Works on what is known of the present project, or of that of a folder. Everybody finds what was heard before him. */
export const withEntries = <Result>(
  work: (entries: Entries) => Result | Promise<Result>,
  folder = userFolder(),
): Promise<Result> =>
  turns(folder, async () => {
    const entries = entriesOf(folder);
    await entries.load();
    return work(entries);
  });

/** Whether a record was changed on the server after it was as another word has it. Some have no times. */
export const isOlder = (word: Partial<Row> | undefined, other: Partial<Row> | undefined): boolean =>
  Number(word?.updateTime) < Number(other?.updateTime);

/** Whether a form that was sent is not yet part of a record as the server had it. */
export const isAhead = ({ since }: SentForm, { updateTime }: Partial<Row>): boolean =>
  since === undefined || since === updateTime;

/** A form that took its record off the server. */
export const isDeletion = ({ method }: FormTask): boolean => method.toUpperCase() === 'DELETE';
