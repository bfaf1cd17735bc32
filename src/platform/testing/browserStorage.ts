import { setMaxListeners } from 'node:events';
import { disk } from './fakeDisk';
import { FakeFolder } from './fakeFileSystem';
import { FakeIndexedDb } from './fakeIndexedDb';
import { nodeGlobals } from './nodeRequests';

const define = (owner: object, name: string, value: unknown) =>
  Object.defineProperty(owner, name, { value, configurable: true, writable: true });

for (const [name, value] of Object.entries(nodeGlobals)) define(globalThis, name, value);

/** Stands in for the page and the window, on which the client's modules register listeners when they load. */
const page = Object.assign(new EventTarget(), {
  visibilityState: 'visible',
  documentElement: { style: { setProperty: () => undefined } },
});
// Tests that restart the client leave the previous client's listeners behind, so disable the warning about too many.
setMaxListeners(0, page);
define(globalThis, 'document', page);
for (const name of ['addEventListener', 'removeEventListener', 'dispatchEvent'] as const) {
  define(globalThis, name, page[name].bind(page));
}
// There is only one window in a test, and an open channel would keep Jest from exiting.
define(globalThis, 'BroadcastChannel', undefined);

/**
 * Importing this file gives tests what a browser provides: requests, key-value store, databases, files and secrets, all
 * in memory. The data survive `jest.resetModules()`, as they survive a restart of the client. This function deletes
 * them.
 */
export const emptyBrowserStorage = (): void => {
  const root = new FakeFolder();
  const texts = new Map<string, string>();
  define(globalThis, 'localStorage', {
    getItem: (key: string) => texts.get(key) ?? null,
    setItem: (key: string, text: string) => void texts.set(key, text),
    removeItem: (key: string) => void texts.delete(key),
  });
  disk.full = false;
  define(globalThis, 'indexedDB', new FakeIndexedDb());
  if (!globalThis.navigator) define(globalThis, 'navigator', {});
  define(globalThis.navigator, 'storage', {
    getDirectory: async () => root,
    estimate: async () => ({ quota: 1_000_000_000, usage: 0 }),
  });
};

/** While the disk is full, every write fails. */
export const fillDisk = (full: boolean): void => {
  disk.full = full;
};

emptyBrowserStorage();
