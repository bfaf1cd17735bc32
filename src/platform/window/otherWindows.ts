/** Exchanges messages with the client's other windows in the same browser. */
export interface OtherWindows {
  onmessage: ((event: MessageEvent) => void) | null;
  postMessage(message: unknown): void;
}

/** Connects windows that use the same name. A phone has only one window. */
export const otherWindows = (_name: string): OtherWindows | undefined => undefined;

/** Runs a task while no other window runs one under this name. */
export const runInOneWindow = (_name: string, task: () => Promise<void>): Promise<void> => task();
