import { t } from '#/core/i18n';
import { logError } from '#/core/log';
import { type MaybeNavigator, storage } from '#/core/session';
import { AppTheme } from '#/core/theme';
import { isWebClient } from '#/platform/client';
import { clearActionRights } from '#/rights/modules';
import { endSession } from '#/services/session/endSession';
import { reachesServer } from '#/transport/network/connection';
import { ActionModal } from '#/widgets/dialogs/ActionModal';

/** Logs the user out. With `forget`, this also deletes the user's data on the device, except for unsent work. */
export const logout = async (navigation?: MaybeNavigator, forget = false): Promise<void> => {
  const canLoadAgain = reachesServer();
  const user = storage.getUserId();
  await endSession({ navigation, forget });
  // Without a network, the next login depends on the stored rights.
  if (canLoadAgain && !storage.isLogin()) clearActionRights(forget ? user : undefined);
};

/**
 * The warning about unsent forms. They are only sent while their user is logged in on this device and works in their
 * tenant.
 */
export const unsentWork = async (): Promise<string | null> => {
  try {
    return isWebClient() ? null : await (await import('#/offline/waitingForms/countUnsentForms')).unsentNote();
  } catch (error) {
    logError('unsent forms', error);
    return null;
  }
};

export const askToLogOut = async (navigation?: MaybeNavigator): Promise<void> => {
  const { style_cancel } = ActionModal.buttonStyles();
  ActionModal.alertConfirm(t('是否退出？'), await unsentWork(), undefined, {
    text: t('退出'),
    style: [style_cancel, { color: AppTheme.labelTextActionColor }],
    onPress: () => void logout(navigation),
  });
};
