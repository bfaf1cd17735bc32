import { processUrlParams } from '#/core/constants';
import { t } from '#/core/i18n';
import type { ModuleRecord } from '#/core/records';
import { Toast } from '#/widgets/overlay/Toast';
import { LocalStaticServer, localUrlToWebUrl } from '../store/LocalStaticServer';
import { loadPackage } from './loadPackage';
import { type CompletePage, isComplete, pageOf } from './packageOptions';

/** The address at which a web view finds the module's page. Resolves when the package is on the device. */
export const pageAddress = async ({ h5package, localUrl }: CompletePage, force = false): Promise<string> => {
  await LocalStaticServer.startServer().catch(() => {
    throw new Error(t('本地web服务启动失败，请稍后重试！'));
  });
  const folder = await loadPackage(h5package, force);
  if (!folder) throw new Error(t('H5页面未找到！'));
  return processUrlParams(`${await localUrlToWebUrl(folder)}/${localUrl.replace(/^\//, '')}`);
};

/** The same for a whole module. Null if it has no such page. */
export const loadOfflineUrl = async (module?: ModuleRecord, noCache = false) => {
  const page = pageOf(module);
  if (!isComplete(page)) return null;
  Toast.loading(t('加载中...'), 15);
  try {
    return { url: await pageAddress(page, noCache), params: page.params };
  } finally {
    Toast.hide();
  }
};
