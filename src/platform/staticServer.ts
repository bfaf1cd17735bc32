import Server, { STATES } from '@dr.pogodin/react-native-static-server';
import { fileUri } from './internal/devicePaths';
import type { StaticServer } from './internal/staticServerTypes';

export type { StaticServer } from './internal/staticServerTypes';

/** What a web view takes as the address of a file of the client. */
export const fileAddress = async (path: string): Promise<string> => fileUri(path);

/** Nobody but this device reaches it. The system runs one such server at a time. */
export const createStaticServer = (folder: string, port: number): StaticServer => {
  const fileDir = decodeURIComponent(fileUri(folder).slice('file://'.length));
  // The system ends connections of a client in the background; the server begins again when the client is back.
  const server = new Server({ fileDir, port, hostname: '127.0.0.1', stopInBackground: true });
  return {
    start: () => server.start(),
    stop: () => server.stop(),
    isRunning: async () => server.state === STATES.ACTIVE,
  };
};
