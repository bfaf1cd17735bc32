import type Server from '@dr.pogodin/react-native-static-server';
import type { StaticServer } from './internal/staticServerTypes';
import { fileUri } from './internal/storage/devicePaths';

export type { StaticServer } from './internal/staticServerTypes';

/** What a web view takes as the address of a file of the client. */
export const fileAddress = async (path: string): Promise<string> => fileUri(path);

/**
 * Pages of an unpacked package run as the client's own. A page that stands by itself may be anything that somebody sent,
 * so it gets no rights; the browsers' worker does the same.
 */
const protection = `server.modules += ("mod_setenv")
$HTTP["url"] !~ "/(offlineFiles|bimModel|CommonStoreData/[^/]+)/[^/]+/." {
  $HTTP["url"] =~ "(?i)\\.(x?html?|svg|xml)$" {
    setenv.add-response-header = ("Content-Security-Policy" => "sandbox")
  }
}`;

/** Nobody but this device reaches it. The system runs one such server at a time. */
export const createStaticServer = (folder: string, port: number): StaticServer => {
  let server: Server | undefined;
  const make = async () => {
    const { default: NativeServer } = await import('@dr.pogodin/react-native-static-server');
    const fileDir = decodeURIComponent(fileUri(folder).slice('file://'.length));
    // The system ends connections of a client in the background; the server begins again when the client is back.
    const options = { fileDir, port, hostname: '127.0.0.1', stopInBackground: true, extraConfig: protection };
    return new NativeServer(options);
  };
  let isStarted = false;
  return {
    start: async () => {
      server ??= await make();
      const address = await server.start();
      isStarted = true;
      return address;
    },
    stop: async () => {
      isStarted = false;
      await server?.stop();
    },
    isRunning: async () => isStarted,
  };
};
