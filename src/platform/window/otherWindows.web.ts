/** Reaches the other windows of the same browser. */
export interface OtherWindows {
  onmessage: ((event: MessageEvent) => void) | null;
  postMessage(message: unknown): void;
}

/** Those that have opened the same name. Older browsers don't connect them. */
export const otherWindows = (name: string): OtherWindows | undefined =>
  typeof document === 'undefined' || typeof BroadcastChannel === 'undefined' ? undefined : new BroadcastChannel(name);

/** Runs a task while no other window runs one under this name. Browsers have no locks on plain http. */
export const takeTurns = (name: string, task: () => Promise<void>): Promise<void> =>
  globalThis.navigator?.locks ? navigator.locks.request(name, task) : task();
