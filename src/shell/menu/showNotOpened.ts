import { t } from '#/core/i18n';
import type { Id } from '#/core/ids';
import { logError } from '#/core/log';
import { storage } from '#/core/session';
import { isWebClient } from '#/platform/client';
import { isOfflineMenuItem } from '#/services/tenant/menuTree';
import { isUnanswered } from '#/transport/RequestError';
import { showFailure } from '#/transport/showFailure';
import { ActionModal } from '#/widgets/dialogs/ActionModal';
import { changeModeAtOnce } from '../changeMode';
import type { MenuEntry } from './menuTypes';

/** Users may only take a project offline if their menu contains the page for it. */
const mayGoOffline = (organisation?: Id): boolean => {
  const menus = storage.loadAuthority('availableMenus', null, organisation)?.items[0] ?? {};
  return !isWebClient() && Object.values(menus).some(({ type }) => type === 'OffineDataManagerPage');
};

const offerOfflineMode = async (): Promise<void> => {
  const { OfflineModeSwitch } = await import('#/offline/modeSwitch');
  if (!(await OfflineModeSwitch.hasBasicData())) {
    showFailure(t('当前无网络，离线数据尚未下载'));
    return;
  }
  ActionModal.alertConfirmNormal(
    t('当前无网络，要切换至离线模式吗？'),
    t('您可以用已下载的数据继续工作，网络恢复后再同步。'),
    undefined,
    { text: t('切换'), onPress: changeModeAtOnce },
  );
};

/**
 * Tells the user why a module does not open. If the server did not answer and the module works offline, offers the
 * offline mode instead.
 */
export const showNotOpened =
  ({ code }: MenuEntry, organisation?: Id) =>
  (error: unknown): void => {
    const showReason = () => showFailure(t('加载权限失败，请稍后重试'));
    if (!isUnanswered(error) || !isOfflineMenuItem(code) || !mayGoOffline(organisation)) showReason();
    else
      offerOfflineMode().catch((reason: unknown) => {
        logError('offerOfflineMode', reason);
        showReason();
      });
  };
