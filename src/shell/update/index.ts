import { EditionConfig } from '#/core/edition';
import { BASE_CONFIG, buildCode } from '#/core/env';
import { t } from '#/core/i18n';
import { logError } from '#/core/log';
import { platformName } from '#/platform/client';
import { getAppUpdateConfig } from '#/services/tenantConfigs';
import { Toast } from '#/widgets/overlay/Toast';
import { updateOptionFor, type VersionRecord } from './updateRule';

const check = async (isAsked: boolean): Promise<void> => {
  // A stored reply would say that the client is up to date although there is no network.
  const { data, failed } = await getAppUpdateConfig({ forceFetch: isAsked });
  if (failed) throw new Error('The versions could not be read.');
  const records = data?.data as Record<string, VersionRecord | undefined> | undefined;
  // iPhones get their releases from another store, and not on the same day.
  const usualKey = platformName === 'ios' && records?.appVersionIos ? 'appVersionIos' : 'appVersion';
  const record = records?.[EditionConfig.updateAppKey() || usualKey];
  if (!record) return;
  const build = { version: BASE_CONFIG.APP_VERSION, code: buildCode() };
  const option = updateOptionFor(record, build, isAsked);
  if (!option) {
    if (isAsked) Toast.info(t('当前已是最新版本'));
    return;
  }
  // Most checks find nothing new, so the dialog is only loaded now.
  const { isPromptOpen, promptUpdate } = await import('./prompt');
  if (!isPromptOpen()) promptUpdate(record, option, isAsked);
};

let isRunning = false;

/**
 * Searches for a newer release and offers it. "auto" is for opening a home page, and shows nothing if there is none.
 * "setting" is for users who ask for updates.
 */
export const checkVersion = async (mode: 'auto' | 'setting'): Promise<void> => {
  if (isRunning) return;
  isRunning = true;
  const isAsked = mode === 'setting';
  try {
    await check(isAsked);
  } catch (error) {
    logError('checkVersion', error);
    if (isAsked) Toast.info(t('未能检测到更新信息'));
  } finally {
    isRunning = false;
  }
};
