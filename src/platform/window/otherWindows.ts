/** Reaches the other windows of the same browser. */
export interface OtherWindows {
  onmessage: ((event: MessageEvent) => void) | null;
  postMessage(message: unknown): void;
}

/** Those that have opened the same name. A phone has one window. */
export const otherWindows = (_name: string): OtherWindows | undefined => undefined;

/** Runs a task while no other window runs one under this name. */
export const takeTurns = (_name: string, task: () => Promise<void>): Promise<void> => task();
