import { t } from '#/core/i18n';
import { storage } from '#/core/session';
import { AppTheme } from '#/core/theme';
import { emit } from '#/platform/events';
import { ActionModal } from '#/widgets/dialogs/ActionModal';
import { Toast } from '#/widgets/overlay/Toast';

/** Makes the home pages reload, and send what was edited offline. */
export const refreshHome = () => emit('mainRefresh', {});

const refreshHomeLater = () => setTimeout(refreshHome, 2000);

let alertShown = false;

/** The online or offline mode of the whole client. The offline mode of a single project is separate. */
export const OfflineStateUtil = {
  toOnLine(): void {
    const token = storage.getLoginToken();
    if (token && token !== 'cookie_token') {
      OfflineStateUtil.toOnline_();
      return;
    }
    Toast.info(t('token失效，请重新登录'));
    storage.setOfflineState(true);
    storage.gotoLogin();
  },

  toOnline_(): void {
    storage.setOfflineState(true);
    Toast.info(t('后台已开始同步您离线模式下编辑的单据，您可在离线管理中查看同步结果'), 3);
    refreshHomeLater();
  },

  toOffLine(): void {
    storage.setOfflineState(false);
    refreshHomeLater();
  },

  setUserName(name: string): void {
    storage.saveCurrentUsername(name);
  },

  isOnLine: (): boolean => storage.getOfflineState(),

  showOfflineAlert(): void {
    if (alertShown || OfflineStateUtil.isOnLine()) return;
    alertShown = true;
    ActionModal.alert(t('提示信息'), t('当前为离线状态，网络恢复后，系统将自动为您同步当前单据，您无需再次操作。'), [
      { text: t('知道了'), style: { color: AppTheme.labelTextActionColor } },
    ]);
  },
};
