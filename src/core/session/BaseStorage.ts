import { BASE_URL } from '#/core/env';
import { type OtherWindows, otherWindows } from '#/platform/window/otherWindows';
import { type Entries, SessionDocument } from './SessionDocument';
import { sessionSlots } from './slots';

/** Entries that outlive the client, one document for each server. */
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

  /** What this window's pages belong to: when another window changes it, they are no longer right. */
  protected identity(): string {
    return '';
  }

  async _loadStorageData(): Promise<object> {
    await this.document.load();
    return {};
  }

  /** Resolves when every change made so far is stored; rejects when it could not be. */
  saved(): Promise<void> {
    return this.document.save();
  }

  /** Call it when the client may be ended any moment. */
  keepUnsaved(): void {
    this.document.keepUnsaved();
  }

  /** Without `save` the entry is written together with the next one. */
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

  /** An entry that holds 0, false or an empty text counts as absent. */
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
