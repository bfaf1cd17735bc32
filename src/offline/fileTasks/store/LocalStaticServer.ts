import { BASE_CONFIG } from '#/core/env';
import { trustModule } from '#/core/hosts';
import { t } from '#/core/i18n';
import { logError } from '#/core/log';
import { storage } from '#/core/session';
import { createStaticServer, type StaticServer, servedPath } from '#/platform/staticServer';
import { pathOf } from '#/platform/storage/files';
import { DirManager } from '../../DirManager';
import { tenantFolder, userFolder } from '../../dataFolders';
import { fetchedFolder, OfflineFileStore, sharedFolder } from './OfflineFileStore';

const { rootPath } = OfflineFileStore;
const port = Number(BASE_CONFIG.OfflineHttpServerPort);

let server: StaticServer | undefined;
/** The folders that the server serves: those of the current user for all visited projects, and the shared ones. */
let open: { user: string; folders: string[] } = { user: '', folders: [] };
/** The previous server has to release its port first. */
let closing: Promise<void> | undefined;
/** The names of everything that needs the server. It stops when the last one has released it. */
const holders = new Set<string>();

const presentServer = (own: string[]): StaticServer => {
  const user = storage.getUserId();
  const shared = [`${sharedFolder}/${user}`, `${sharedFolder}/UserCommonStoreData`, fetchedFolder];
  const present = [userFolder(), tenantFolder(), new DirManager().getProjectPath(), ...own, ...shared];
  const known = open.user === user ? open.folders : [];
  const folders = [...new Set([...known, ...present.map((path) => path.slice(rootPath.length + 1))])];
  if (server && folders.length === known.length) return server;
  closing = server?.stop();
  open = { user, folders };
  server = createStaticServer(rootPath, port, folders);
  return server;
};

const startOnce = async (own: string[]): Promise<string> => {
  const present = presentServer(own);
  try {
    await closing;
    const rootUrl = await present.start();
    // The pages of unpacked web modules may call the client.
    trustModule(rootUrl);
    return rootUrl;
  } catch (error) {
    server = undefined;
    throw error;
  }
};

/** Serves the files of the offline store to the web views of this device, under a local address. */
export const LocalStaticServer = {
  /**
   * Returns the address of the store's root. If the server is running, it stays the same. A failed start is tried once
   * more. The folders in `own` belong to the user and are served, too.
   */
  async startServer(holder = 'client', ...own: string[]): Promise<string> {
    holders.add(holder);
    try {
      return await startOnce(own).catch(() => startOnce(own));
    } catch (error) {
      holders.delete(holder);
      logError('服务器启动失败', error);
      throw new Error(t('服务器启动失败'));
    }
  },

  async stopServer(holder = 'client'): Promise<void> {
    holders.delete(holder);
    if (!holders.size) await server?.stop();
  },

  isRunning: async (): Promise<boolean> => (await server?.isRunning()) ?? false,
};

const encoded = (path: string) => path.split('/').map(encodeURIComponent).join('/');

/**
 * The address under which the server has a file of the store. Accepts a path or a "file://" address, which pages from a
 * server may not load. Everything else is returned unchanged.
 */
export const localUrlToWebUrl = async (address: string): Promise<string> => {
  const path = /^(\/|file:)/.test(address) ? pathOf(address) : '';
  if (!path.startsWith(`${rootPath}/`)) return address;
  return `${await LocalStaticServer.startServer()}${encoded(path.slice(rootPath.length))}`;
};

/** The path of the file behind an address of this server. Undefined for any other address. */
export const storePathOf = (address: string): string | undefined => servedPath(address, rootPath, port);

/** The path behind an address of the server. Any other address is returned unchanged. */
export const webUrlToLocalUrl = async <Address>(address: Address): Promise<Address | string> => {
  await LocalStaticServer.startServer();
  return (typeof address === 'string' && storePathOf(address)) || address;
};
