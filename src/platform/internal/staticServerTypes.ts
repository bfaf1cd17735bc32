/** Serves the files of one folder to web views on this device. */
export interface StaticServer {
  /** Returns the address of the folder, also if the server is already running. Fails if the server cannot run. */
  start(): Promise<string>;
  stop(): Promise<void>;
  isRunning(): Promise<boolean>;
}

/** Normalizes an address the way a device's server reads it. */
export const placeOf = (address: string): { origin: string; path: string } | undefined => {
  if (!/^https?:/i.test(address)) return undefined;
  try {
    const { origin, pathname } = new URL(address);
    return { origin, path: decodeURIComponent(pathname).replace(/\/+/g, '/') };
  } catch {
    return undefined;
  }
};
