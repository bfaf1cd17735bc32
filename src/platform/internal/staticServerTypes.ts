/** Serves the files of one folder to web views on this device. */
export interface StaticServer {
  /** The address of the folder; a running server answers it again. Fails when the server cannot run. */
  start(): Promise<string>;
  stop(): Promise<void>;
  isRunning(): Promise<boolean>;
}

/** An address as the server of a device reads it, however it is written. */
export const placeOf = (address: string): { origin: string; path: string } | undefined => {
  if (!/^https?:/i.test(address)) return undefined;
  try {
    const { origin, pathname } = new URL(address);
    return { origin, path: decodeURIComponent(pathname).replace(/\/+/g, '/') };
  } catch {
    return undefined;
  }
};
