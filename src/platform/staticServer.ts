import type Server from '@dr.pogodin/react-native-static-server';
import { placeOf, type StaticServer } from './internal/staticServerTypes';
import { fileUri } from './internal/storage/devicePaths';

export type { StaticServer } from './internal/staticServerTypes';

/** Returns the URL under which a web view can load one of the client's files. */
export const fileAddress = async (path: string): Promise<string> => fileUri(path);

const HOST = '127.0.0.1';

/** Returns the path of the file that the folder's server delivers for a URL, or nothing for any other URL. */
export const servedPath = (address: string, folder: string, port: number): string | undefined => {
  const place = placeOf(address);
  return place?.origin === `http://${HOST}:${port}` ? folder + place.path : undefined;
};

/**
 * Only files in the `open` folders are served. Pages of an unpacked package may call the client. A single page may come
 * from anybody, so it is sandboxed.
 */
const protection = (open: string[]) => `server.modules += ("mod_access", "mod_setenv")
$HTTP["url"] !~ "^/(${open.map((name) => name.replace(/[^\w/-]/g, '.')).join('|')})/" { url.access-deny = ("") }
$HTTP["url"] !~ "^/([^/]+/offlineFiles|bimcache/[^/]+/bimModel|CommonStoreData/[^/]+)/[^/]+/." {
  $HTTP["url"] =~ "(?i)\\.(x?html?|svg|xml)$" {
    setenv.add-response-header = ("Content-Security-Policy" => "sandbox")
  }
}`;

/** Only this device can reach the server. The system runs one at a time. `open` lists subfolders of `folder`. */
export const createStaticServer = (folder: string, port: number, open: string[]): StaticServer => {
  let server: Server | undefined;
  const make = async () => {
    const { default: NativeServer } = await import('@dr.pogodin/react-native-static-server');
    const fileDir = decodeURIComponent(fileUri(folder).slice('file://'.length));
    // The system closes connections of an app in the background, so the server restarts when the client is back.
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
