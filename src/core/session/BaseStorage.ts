import { BASE_URL } from '#/core/env';
import { type OtherWindows, otherWindows } from '#/platform/window/otherWindows';
import { type Entries, SessionDocument } from './SessionDocument';
import { sessionSlots } from './slots';

/** Persistent entries, stored as one document for each server. */
export class BaseStorage {
  private readonly document: SessionDocument;

  constructor(baseUrl: string = BASE_URL, windows?: OtherWindows) {
    const key = `__storageData_${baseUrl}`;
    this.document = new SessionDocument(
      key,
      () => this.identity(),
      () => sessionSlots.restart?.(),
      windows ?? otherWindows(key),
    );
  }

  get storageData(): Entries {
    return this.document.entries;
  }

  /** The user and place to which this window's pages belong. If another window changes it, this one has to restart. */
  protected identity(): string {
    return '';
  }

  async _loadStorageData(): Promise<object> {
    await this.document.load();
    return {};
  }

  /** Resolves when every change made so far is stored. Rejects if it could not be stored. */
  saved(): Promise<void> {
    return this.document.save();
  }

  /** Call this when the client may end at any moment. */
  keepUnsaved(): void {
    this.document.keepUnsaved();
  }

  /** If `save` is false, the entry is written together with the next one. */
  setItem(key: string, value: unknown, save = true): void {
    this.document.set(key, value);
    if (save) this.document.save();
  }

  getItem<T = unknown>(key: string): T | undefined {
    return this.storageData[key] as T | undefined;
  }

  removeItem(key: string): void {
    this.setItem(key, undefined);
  }

  /** Returns the fallback also for 0, false and an empty text. */
  loadItem<T>(key: string, fallback?: T, callback?: (value: T) => void): T | undefined {
    const value = this.getItem<T>(key);
    if (!value) return fallback;
    callback?.(value);
    return value;
  }

  resetStorageData(): void {
    for (const key of Object.keys(this.storageData)) this.document.set(key, undefined);
    this.document.save();
  }

  version(): void {
    console.log('BaseStorage version 1.0');
  }
}
