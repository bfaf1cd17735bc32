import { setMaxListeners } from 'node:events';
import { disk } from './fakeDisk';
import { FakeFolder } from './fakeFileSystem';
import { FakeIndexedDb } from './fakeIndexedDb';
import { nodeGlobals } from './nodeRequests';

const define = (owner: object, name: string, value: unknown) =>
  Object.defineProperty(owner, name, { value, configurable: true, writable: true });

for (const [name, value] of Object.entries(nodeGlobals)) define(globalThis, name, value);

/** The page and window that the client's modules listen to when they load. */
const page = Object.assign(new EventTarget(), {
  visibilityState: 'visible',
  documentElement: { style: { setProperty: () => undefined } },
});
// Tests that restart the client leave the listeners of the one before, who would be gone with its page.
setMaxListeners(0, page);
define(globalThis, 'document', page);
for (const name of ['addEventListener', 'removeEventListener', 'dispatchEvent'] as const) {
  define(globalThis, name, page[name].bind(page));
}
// A test is the only window; an open channel to others would keep Jest from ending.
define(globalThis, 'BroadcastChannel', undefined);

/**
 * Gives tests what a browser gives the client: import this file, and requests go out, and the key-value store,
 * databases, files and secrets work, in memory. That disk outlives `jest.resetModules()`, as it outlives the client;
 * this function empties it.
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

/** While the disk is full, whatever is written fails. */
export const fillDisk = (full: boolean): void => {
  disk.full = full;
};

emptyBrowserStorage();
