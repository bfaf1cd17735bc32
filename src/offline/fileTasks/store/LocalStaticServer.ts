import { BASE_CONFIG } from '#/core/env';
import { trustModule } from '#/core/hosts';
import { t } from '#/core/i18n';
import { logError } from '#/core/log';
import { createStaticServer, type StaticServer } from '#/platform/staticServer';
import { pathOf } from '#/platform/storage/files';
import { OfflineFileStore } from './OfflineFileStore';

const { rootPath } = OfflineFileStore;

let server: StaticServer | undefined;
/** Where the store's root was served last. */
let servedAt: string | undefined;
/** Whoever needs the server holds it; it ends with the last one. */
const holders = new Set<string>();

const startOnce = async (): Promise<string> => {
  server ??= createStaticServer(rootPath, Number(BASE_CONFIG.OfflineHttpServerPort));
  try {
    const rootUrl = await server.start();
    // The pages of unpacked web modules may call the client.
    trustModule(rootUrl);
    servedAt = rootUrl;
    return rootUrl;
  } catch (error) {
    server = undefined;
    throw error;
  }
};

/** Serves the files of the offline store to the web views of this device, under an address of its own. */
export const LocalStaticServer = {
  /** The address of the store's root. A server that runs answers it again; one that fails gets a second try. */
  async startServer(holder = 'client'): Promise<string> {
    holders.add(holder);
    try {
      return await startOnce().catch(startOnce);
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
 * The address under which the server has a file of the store, given by its path or as "file://", which no page that came
 * from a server may load. Whatever else is given stays as it is.
 */
export const localUrlToWebUrl = async (address: string): Promise<string> => {
  const path = /^(\/|file:)/.test(address) ? pathOf(address) : '';
  if (!path.startsWith(`${rootPath}/`)) return address;
  return `${await LocalStaticServer.startServer()}${encoded(path.slice(rootPath.length))}`;
};

/** The path behind an address that the server has had since the client began; nothing for any other address. */
export const storePathOf = (address: string): string | undefined =>
  servedAt && address.startsWith(`${servedAt}/`)
    ? `${rootPath}${decodeURIComponent(address.slice(servedAt.length))}`
    : undefined;

/** The path behind an address of the server; any other address stays as it is. */
export const webUrlToLocalUrl = async <Address>(address: Address): Promise<Address | string> => {
  await LocalStaticServer.startServer();
  return (typeof address === 'string' && storePathOf(address)) || address;
};
