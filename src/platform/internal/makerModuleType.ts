export interface MakerModule {
  isInstalled: () => boolean;
  /** Calls a function of the device. */
  call: (name: string, ...args: unknown[]) => Promise<unknown>;
  /** Hears what the device says of itself, until the result is called. */
  hear: (event: string, hear: (state: Record<string, unknown>) => void) => () => void;
}
