import { getItem, removeItem, setItem } from '#/platform/storage/keyValue';
import { type OtherWindows, runInOneWindow } from '#/platform/window/otherWindows';
import { readSync, storeSync } from '#/platform/window/syncStorage';
import { logError } from '../log';

export type Entries = Record<string, unknown>;

function parseEntries(text: string): Entries {
  const entries: unknown = JSON.parse(text);
  if (typeof entries !== 'object' || entries === null || Array.isArray(entries)) {
    throw new SyntaxError('The stored session is not a record.');
  }
  return entries as Entries;
}

/**
 * Stores the session's entries as one JSON text in the key-value store. Reads and writes run one after another. Changes
 * made during a write share the next one, which also retries a failed write.
 */
export class SessionDocument {
  entries: Entries = {};
  private readonly changed = new Set<string>();
  /** Changed entries that are being written. */
  private writing: string[] = [];
  private hasRead = false;
  private lastTask: Promise<unknown> = Promise.resolve();
  private nextWrite: Promise<void> | undefined;

  /** `identity` describes the user and place of this window. `replaced` is called when another window changes them. */
  constructor(
    private readonly key: string,
    private readonly identity: () => string,
    private readonly replaced: () => void,
    private readonly otherWindows: OtherWindows | undefined,
  ) {
    if (otherWindows) {
      otherWindows.onmessage = () => {
        this.load().catch((error: unknown) => logError('session of another window', error));
      };
    }
  }

  set(key: string, value: unknown): void {
    if (value === undefined) delete this.entries[key];
    else this.entries[key] = value;
    this.changed.add(key);
  }

  /** Rejects if the stored text is unreadable. The session then starts empty. */
  async load(): Promise<void> {
    const unreadable = await this.inOrder(() => {
      this.takeKept();
      return this.read();
    });
    if (this.changed.size > 0) this.save();
    if (unreadable) throw unreadable;
  }

  /** Resolves when every change made so far is stored. */
  save(): Promise<void> {
    if (!this.nextWrite) {
      this.nextWrite = this.inOrder(() => {
        this.nextWrite = undefined;
        return this.write();
      });
      this.nextWrite.catch((error: unknown) => logError('saving the session', error));
    }
    return this.nextWrite;
  }

  /**
   * Stores unsaved entries synchronously, because this window may close before its write ends. The next start or
   * another window picks them up.
   */
  keepUnsaved(): void {
    const keys = new Set([...this.writing, ...this.changed]);
    if (keys.size === 0) return;
    const own = [...keys].map((key) => [key, this.entries[key] ?? null]);
    const kept = this.readUnsaved(readSync(this.keptKey));
    storeSync(this.keptKey, JSON.stringify({ ...kept, ...Object.fromEntries(own) }));
  }

  private get keptKey(): string {
    return `${this.key}_unsaved`;
  }

  /** Entries that cannot be read are lost, but must not prevent others from being stored. */
  private readUnsaved(text: string | null): Entries {
    try {
      return parseEntries(text ?? '{}');
    } catch (error) {
      logError('unsaved entries of the session', error);
      return {};
    }
  }

  /** Applies entries that this or another window has kept. The text can be deleted once they are stored. */
  private takeKept(): string | null {
    const text = readSync(this.keptKey);
    for (const [key, value] of Object.entries(this.readUnsaved(text))) {
      // Changes made since then are newer. Null stands for a removed entry.
      if (!this.changed.has(key)) this.set(key, value ?? undefined);
    }
    return text;
  }

  private inOrder<T>(task: () => Promise<T>): Promise<T> {
    const result = this.lastTask.then(task);
    this.lastTask = result.catch(() => undefined);
    return result;
  }

  /** Loads the stored entries, except those with unsaved changes. Returns an error if the stored text is unreadable. */
  private async read(): Promise<Error | undefined> {
    const text = await getItem(this.key);
    let stored: Entries = {};
    let unreadable: Error | undefined;
    try {
      if (text) stored = parseEntries(text);
    } catch (error) {
      unreadable = new Error('The stored session cannot be read.', { cause: error });
      // Keep the text for a later recovery, because the next write would overwrite it.
      await setItem(`${this.key}_unreadable_${Date.now()}`, text ?? '');
      await removeItem(this.key);
    }
    for (const key of this.changed) {
      if (key in this.entries) stored[key] = this.entries[key];
      else delete stored[key];
    }
    const identity = this.identity();
    this.entries = stored;
    if (this.hasRead && this.identity() !== identity) this.replaced();
    this.hasRead = true;
    return unreadable;
  }

  private async write(): Promise<void> {
    if (this.changed.size === 0) return;
    await runInOneWindow(this.key, () => this.merge());
    this.otherWindows?.postMessage(null);
  }

  private async merge(): Promise<void> {
    const kept = this.takeKept();
    if (this.otherWindows || !this.hasRead) await this.read();
    this.writing = [...this.changed];
    this.changed.clear();
    try {
      await setItem(this.key, JSON.stringify(this.entries));
      if (kept && kept === readSync(this.keptKey)) storeSync(this.keptKey, null);
    } catch (error) {
      for (const key of this.writing) this.changed.add(key);
      throw error;
    } finally {
      this.writing = [];
    }
  }
}
