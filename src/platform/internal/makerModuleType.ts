export interface MakerModule {
  isInstalled: () => boolean;
  call: (name: string, ...args: unknown[]) => Promise<unknown>;
  /** Subscribes to an event of the device. Returns the function that unsubscribes. */
  listen: (event: string, listener: (state: Record<string, unknown>) => void) => () => void;
}
