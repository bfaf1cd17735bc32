import type Server from '@dr.pogodin/react-native-static-server';
import { placeOf, type StaticServer } from './internal/staticServerTypes';
import { fileUri } from './internal/storage/devicePaths';

export type { StaticServer } from './internal/staticServerTypes';

/** What a web view takes as the address of a file of the client. */
export const fileAddress = async (path: string): Promise<string> => fileUri(path);

const HOST = '127.0.0.1';

/** The file behind an address at which the server of that folder answers; nothing for any other. */
export const servedPath = (address: string, folder: string, port: number): string | undefined => {
  const place = placeOf(address);
  return place?.origin === `http://${HOST}:${port}` ? folder + place.path : undefined;
};

/**
 * Only what lies in the open folders is given out. Pages of an unpacked package may call the client; a page that stands by
 * itself may be anything that somebody sent, so it gets no rights.
 */
const protection = (open: string[]) => `server.modules += ("mod_access", "mod_setenv")
$HTTP["url"] !~ "^/(${open.map((name) => name.replace(/[^\w/-]/g, '.')).join('|')})/" { url.access-deny = ("") }
$HTTP["url"] !~ "^/([^/]+/offlineFiles|bimcache/[^/]+/bimModel|CommonStoreData/[^/]+)/[^/]+/." {
  $HTTP["url"] =~ "(?i)\\.(x?html?|svg|xml)$" {
    setenv.add-response-header = ("Content-Security-Policy" => "sandbox")
  }
}`;

/** Nobody but this device reaches it. The system runs one such server at a time. `open` names folders below the folder. */
export const createStaticServer = (folder: string, port: number, open: string[]): StaticServer => {
  let server: Server | undefined;
  const make = async () => {
    const { default: NativeServer } = await import('@dr.pogodin/react-native-static-server');
    const fileDir = decodeURIComponent(fileUri(folder).slice('file://'.length));
    // The system ends connections of a client in the background; the server begins again when the client is back.
    const extraConfig = protection(open);
    return new NativeServer({ fileDir, port, hostname: HOST, stopInBackground: true, extraConfig });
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
