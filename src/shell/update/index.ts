import { EditionConfig } from '#/core/edition';
import { BASE_CONFIG } from '#/core/env';
import { t } from '#/core/i18n';
import { logError } from '#/core/log';
import { getAppUpdateConfig } from '#/services/tenantConfigs';
import { renewReplies } from '#/transport/responseCache';
import { Toast } from '#/widgets/overlay/Toast';
import { buildNumber, updateOptionFor, type VersionRecord } from './updateRule';

const check = async (isAsked: boolean): Promise<void> => {
  if (isAsked) renewReplies('/construction-basic/tenantConfig');
  const { data, failed } = await getAppUpdateConfig();
  if (failed) throw new Error('The versions could not be read.');
  const records = data?.data as Record<string, VersionRecord | undefined> | undefined;
  const record = records?.[EditionConfig.updateAppKey() || 'appVersion'];
  if (!record) return;
  const build = { version: BASE_CONFIG.APP_VERSION, code: buildNumber(BASE_CONFIG.APP_BUILD_INFO) };
  const option = updateOptionFor(record, build, isAsked);
  if (!option) {
    if (isAsked) Toast.info(t('当前已是最新版本'));
    return;
  }
  // Most starts find nothing new, so the dialog loads only now.
  const { isPromptOpen, promptUpdate } = await import('./prompt');
  if (!isPromptOpen()) promptUpdate(record, option, isAsked);
};

let isRunning = false;

/**
 * Looks for a newer release and offers it: "auto" when a home page opens, which says nothing without one; "setting" when
 * the user asks.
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
