import { md5 } from '#/platform/crypto';
import { exists, readDir, readFile, unlink } from '#/platform/storage/files';
import { OfflineDataTypes } from '../dataFolders';
import { replaceFile } from '../safeFiles';

interface Entry<Item> {
  /** Later items have higher numbers. */
  place: number;
  item: Item;
}

/**
 * The items of a queue on disk. Each has its own file, so that storing an item is as fast in a long queue as in a short
 * one.
 */
export class ItemStore<Item extends { id: string }> {
  private readonly folder: string;
  private readonly places = new Map<string, number>();
  private lastPlace = 0;

  constructor(owner: string, queue: string) {
    this.folder = `${owner}/${OfflineDataTypes.taskQuene.code}/${queue}`;
  }

  /** Fails if any item cannot be read, because the queue would look complete without it. */
  async load(): Promise<Item[]> {
    const files = (await exists(this.folder)) ? await readDir(this.folder) : [];
    const entries = await Promise.all(
      files.map(async ({ path }): Promise<Entry<Item>> => JSON.parse(await readFile(path))),
    );
    entries.sort((a, b) => a.place - b.place);
    for (const { place, item } of entries) this.places.set(item.id, place);
    this.lastPlace = entries.at(-1)?.place ?? 0;
    return entries.map(({ item }) => item);
  }

  /** The stored item, which another window may have changed, or undefined if it was deleted. */
  async read(id: string): Promise<Item | undefined> {
    const path = this.pathOf(id);
    if (!(await exists(path))) return undefined;
    const entry: Entry<Item> = JSON.parse(await readFile(path));
    return entry.item;
  }

  async save(item: Item): Promise<void> {
    const place = this.places.get(item.id) ?? this.lastPlace + 1;
    this.lastPlace = Math.max(this.lastPlace, place);
    this.places.set(item.id, place);
    const entry: Entry<Item> = { place, item };
    await replaceFile(this.pathOf(item.id), JSON.stringify(entry));
  }

  /** Deletes all items. Use this only for items that the client can do without. */
  async clear(): Promise<void> {
    if (await exists(this.folder)) await unlink(this.folder);
  }

  async remove(id: string): Promise<void> {
    this.places.delete(id);
    const path = this.pathOf(id);
    if (await exists(path)) await unlink(path);
  }

  private pathOf(id: string): string {
    return `${this.folder}/${md5(id)}.json`;
  }
}
