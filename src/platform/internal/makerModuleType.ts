export interface MakerModule {
  isInstalled: () => boolean;
  call: (name: string, ...args: unknown[]) => Promise<unknown>;
  /** Subscribes to an event of the device. Returns the function that unsubscribes. */
  hear: (event: string, hear: (state: Record<string, unknown>) => void) => () => void;
}
