import { t } from '#/core/i18n';
import { placeOf, type StaticServer } from './internal/staticServerTypes';
import { namesOf } from './internal/storage/filePaths';
import { Unavailable } from './unavailable';

export type { StaticServer } from './internal/staticServerTypes';

/** Resolves when the worker answers for this page too, which it does not by itself after a forced reload. */
const takesOver = async ({ active }: ServiceWorkerRegistration): Promise<void> => {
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
    await takesOver(await navigator.serviceWorker.ready);
  });
  // A worker that cannot be installed is never ready, and says so to nobody.
  let timer: ReturnType<typeof setTimeout> | undefined;
  const late = new Promise<never>((_, fail) => {
    timer = setTimeout(() => fail(new Unavailable(t('当前浏览器无法打开离线文件'))), SECONDS_TO_START * 1000);
  });
  await Promise.race([ready, late]).finally(() => clearTimeout(timer));
};

/** What a web page takes as the address of a file of the client. */
export const fileAddress = async (path: string): Promise<string> => {
  await startWorker();
  return location.origin + PREFIX + encoded(path);
};

/** The file behind an address that the worker answers; nothing for any other. */
export const servedPath = (address: string, _folder?: string, _port?: number): string | undefined => {
  const place = placeOf(address);
  const isServed = place && place.origin === globalThis.location?.origin && place.path.startsWith(PREFIX);
  return isServed ? place.path.slice(PREFIX.length - 1) : undefined;
};

/**
 * In a browser a service worker answers the addresses below "/offline" from the private file system. It costs nothing
 * while nobody asks, so that it is never stopped: pages that are open go on.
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
