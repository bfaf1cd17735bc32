import { BASE_URL } from '#/core/env';
import { t } from '#/core/i18n';
import { logError } from '#/core/log';
import { AppTheme } from '#/core/theme';
import { color } from '#/core/tokens';
import { LoginRefused } from '#/services/session/login';
import { RequestError } from '#/transport/request';
import { ActionModal } from '#/widgets/dialogs/ActionModal';
import { Toast } from '#/widgets/overlay/Toast';

/** Shows why a login has failed: the server's message if it refused the login, otherwise details for the support. */
export const showLoginFailure = (error: unknown): void => {
  ActionModal.close();
  if (error instanceof LoginRefused) {
    Toast.info(error.message, error.seconds);
    return;
  }
  const status = error instanceof RequestError ? error.response?.status : undefined;
  const title = `${t('登录失败')} ${status ?? ''}`;
  const reason = [
    error instanceof Error ? error.message : String(error),
    // Without a reply, the server's address itself may be wrong, so show it too.
    ...(error instanceof RequestError && !status ? [BASE_URL] : []),
  ].join('\n');
  const { style_tip } = ActionModal.buttonStyles();
  const close = { text: t('关闭'), style: [style_tip, { color: AppTheme.labelTextActionColor }] };
  logError(title, reason);
  ActionModal.alert(
    t('提示'),
    title,
    [
      {
        text: t('错误信息'),
        style: [style_tip, { color: color.dialogDelete }],
        onPress: () => ActionModal.alert(t('错误信息'), reason, [close]),
      },
      close,
    ],
    true,
  );
};
