/*
 * Shows a confirmation dialog and returns at once; the session is ended only from the handler of
 * the dialog's confirming button.
 */
import { t } from '#/core/i18n';
import { AppTheme } from '#/core/theme';
import { endSession } from '#/services/endSession';
import { ActionModal } from '#/widgets/ActionModal';

export const askToLogOut = (): void => {
  const { style_cancel } = ActionModal.buttonStyles();
  ActionModal.alertConfirm(t('是否退出？'), null, undefined, {
    text: t('退出'),
    style: [style_cancel, { color: AppTheme.labelTextActionColor }],
    onPress: () => void endSession(),
  });
};
