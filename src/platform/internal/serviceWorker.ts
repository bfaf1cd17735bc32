import { t } from '#/core/i18n';
import { Unavailable } from '../unavailable';

/** Resolves when the worker controls this page. After a forced reload it does not do so by itself. */
const waitForControl = async ({ active }: ServiceWorkerRegistration): Promise<void> => {
  const { serviceWorker } = navigator;
  if (serviceWorker.controller) return;
  const change = new Promise((resolve) => serviceWorker.addEventListener('controllerchange', resolve, { once: true }));
  active?.postMessage('take over');
  await change;
};

const SECONDS_TO_START = 15;

/** Starts the service worker of this browser, `public/offlineFiles.js`. */
export const startWorker = async (): Promise<void> => {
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
