/** Serves the files of one folder to web views on this device. */
export interface StaticServer {
  /** The address of the folder; a running server answers it again. Fails when the server cannot run. */
  start(): Promise<string>;
  stop(): Promise<void>;
  isRunning(): Promise<boolean>;
}
