import { disk } from './fakeDisk';
import { FakeFolder } from './fakeFileSystem';
import { FakeIndexedDb } from './fakeIndexedDb';

// Jest runs no import() of its own.
jest.mock('#/platform/internal/sqlEngine', () => ({
  loadSqlEngine: () => require('sql.js/dist/sql-wasm-inline.js')(),
}));

/**
 * Gives tests the storage of a browser, in memory: import this file, and the key-value store, databases, files and
 * secrets work as in the client. It outlives `jest.resetModules()`, as a disk outlives the client.
 */
export const emptyBrowserStorage = (): void => {
  const root = new FakeFolder();
  disk.full = false;
  define(globalThis, 'indexedDB', new FakeIndexedDb());
  if (!globalThis.navigator) define(globalThis, 'navigator', {});
  define(globalThis.navigator, 'storage', {
    getDirectory: async () => root,
    estimate: async () => ({ quota: 1_000_000_000, usage: 0 }),
  });
};

/** While the disk is full, whatever is written fails. */
export const fillDisk = (full: boolean): void => {
  disk.full = full;
};

const define = (owner: object, name: string, value: unknown) =>
  Object.defineProperty(owner, name, { value, configurable: true, writable: true });

emptyBrowserStorage();
