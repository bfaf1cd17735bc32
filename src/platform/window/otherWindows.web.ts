/** Exchanges messages with the client's other windows in the same browser. */
export interface OtherWindows {
  onmessage: ((event: MessageEvent) => void) | null;
  postMessage(message: unknown): void;
}

/** Connects windows that use the same name. Older browsers cannot connect them. */
export const otherWindows = (name: string): OtherWindows | undefined =>
  typeof document === 'undefined' || typeof BroadcastChannel === 'undefined' ? undefined : new BroadcastChannel(name);

/** Runs a task while no other window runs one under this name. On plain http, browsers have no locks to ensure that. */
export const runInOneWindow = (name: string, task: () => Promise<void>): Promise<void> =>
  globalThis.navigator?.locks ? navigator.locks.request(name, task) : task();
