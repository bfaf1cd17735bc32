/*
 * Keeps a tree of folders and files in memory behind the asynchronous methods of the browser's
 * file handles. A folder holds its entries in a map by name, and a file holds one `Blob`, which a
 * writer replaces on closing. Failures are errors whose `name` tells the reason, so callers can
 * tell them apart as in a browser. The shared `disk` is asked before each write, which lets tests
 * make writing fail.
 */
import { Blob } from 'node:buffer';
import { disk } from './fakeDisk';

const failure = (name: string) => Object.assign(new Error(name), { name });

type Entry = FakeFolder | FakeFile;

/**
 * One open writer at any depth makes the whole folder count as being written. An empty folder
 * gives false.
 */
const isBeingWritten = (entry: Entry): boolean =>
  entry.kind === 'file' ? entry.writers > 0 : [...entry.entries.values()].some(isBeingWritten);

class FakeFile {
  readonly kind = 'file';
  private content = new Blob([]);
  private lastModified = Date.now();
  writers = 0;

  constructor(
    private folder: FakeFolder,
    private name: string,
  ) {}

  async getFile() {
    return Object.assign(this.content.slice(), { name: this.name, lastModified: this.lastModified });
  }

  /** The file keeps its old content until the writer is closed. */
  async createWritable() {
    // Each writer starts empty, so closing replaces the old content instead of adding to it. After
    // writing "ab" and "c", the file holds "abc".
    const parts: Blob[] = [];
    this.writers += 1;
    return {
      write: async (data: string | Uint8Array | Blob) => {
        if (disk.full) throw disk.error();
        parts.push(new Blob([data]));
      },
      close: async () => {
        this.writers -= 1;
        this.content = new Blob(parts);
        this.lastModified = Date.now();
      },
      abort: async () => {
        // The collected parts are dropped, and content and date stay as they were.
        this.writers -= 1;
      },
    };
  }

  async move(folder: FakeFolder, name: string) {
    // Delete before setting: when a file is moved to its own name in the same folder, the other
    // order would remove it. An entry that already has the new name is replaced.
    this.folder.entries.delete(this.name);
    folder.entries.set(name, this);
    this.folder = folder;
    this.name = name;
  }
}

/** Implements the part of the browser's private file system that the client uses. */
export class FakeFolder {
  readonly kind = 'directory';
  readonly entries = new Map<string, Entry>();

  private take(name: string, kind: Entry['kind'], make: (() => Entry) | false): Entry {
    const found = this.entries.get(name);
    if (found && found.kind !== kind) throw failure('TypeMismatchError');
    if (found) return found;
    if (!make) throw failure('NotFoundError');
    const made = make();
    this.entries.set(name, made);
    return made;
  }

  async getFileHandle(name: string, { create = false } = {}) {
    return this.take(name, 'file', create && (() => new FakeFile(this, name)));
  }

  async getDirectoryHandle(name: string, { create = false } = {}) {
    return this.take(name, 'directory', create && (() => new FakeFolder()));
  }

  async removeEntry(name: string, { recursive = false } = {}) {
    const entry = this.entries.get(name);
    if (!entry) throw failure('NotFoundError');
    if (entry.kind === 'directory' && entry.entries.size > 0 && !recursive) throw failure('InvalidModificationError');
    if (isBeingWritten(entry)) throw failure('NoModificationAllowedError');
    this.entries.delete(name);
  }

  async *keys() {
    yield* this.entries.keys();
  }
}
