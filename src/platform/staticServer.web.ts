import { t } from '#/core/i18n';
import { placeOf, type StaticServer } from './internal/staticServerTypes';
import { namesOf } from './internal/storage/filePaths';
import { Unavailable } from './unavailable';

export type { StaticServer } from './internal/staticServerTypes';

/** Resolves when the worker controls this page. After a forced reload it does not do so by itself. */
const waitForControl = async ({ active }: ServiceWorkerRegistration): Promise<void> => {
  const { serviceWorker } = navigator;
  if (serviceWorker.controller) return;
  const change = new Promise((resolve) => serviceWorker.addEventListener('controllerchange', resolve, { once: true }));
  active?.postMessage('take over');
  await change;
};

const encoded = (path: string) => namesOf(path).map(encodeURIComponent).join('/');

const PREFIX = '/offline/';

const SECONDS_TO_START = 15;

const startWorker = async (): Promise<void> => {
  if (!navigator.serviceWorker) throw new Unavailable(t('当前浏览器环境无法打开离线文件，请使用https地址访问'));
  const ready = navigator.serviceWorker.register('/offlineFiles.js').then(async () => {
    await waitForControl(await navigator.serviceWorker.ready);
  });
  // If the worker cannot be installed, `ready` never resolves or rejects, so a timeout is needed.
  let timer: ReturnType<typeof setTimeout> | undefined;
  const late = new Promise<never>((_, fail) => {
    timer = setTimeout(() => fail(new Unavailable(t('当前浏览器无法打开离线文件'))), SECONDS_TO_START * 1000);
  });
  await Promise.race([ready, late]).finally(() => clearTimeout(timer));
};

/** Returns the URL under which a web page can load one of the client's files. */
export const fileAddress = async (path: string): Promise<string> => {
  await startWorker();
  return location.origin + PREFIX + encoded(path);
};

/** Returns the path of the file that the worker delivers for a URL, or nothing for any other URL. */
export const servedPath = (address: string, _folder?: string, _port?: number): string | undefined => {
  const place = placeOf(address);
  const isServed = place && place.origin === globalThis.location?.origin && place.path.startsWith(PREFIX);
  return isServed ? place.path.slice(PREFIX.length - 1) : undefined;
};

/**
 * In a browser, a service worker serves the URLs below "/offline" from the private file system. It is never stopped,
 * because open pages still need it and it costs nothing while idle.
 */
export const createStaticServer = (folder: string, _port?: number, _open?: string[]): StaticServer => {
  let isStarted = false;
  return {
    start: async () => {
      const address = await fileAddress(folder);
      isStarted = true;
      return address;
    },
    stop: async () => {
      isStarted = false;
    },
    isRunning: async () => isStarted,
  };
};
