import { t } from '#/core/i18n';
import { ActionModal } from '#/widgets/dialogs/ActionModal';
import { RequestError, serverMessage } from './request';

/** A refusal of the server contains JSON, unlike one of a proxy or gateway. */
const isExplained = (error: unknown): error is RequestError => {
  if (!(error instanceof RequestError)) return false;
  try {
    return Boolean(JSON.parse(error.body));
  } catch {
    return false;
  }
};

export const ErrorUtil = {
  /** Shows the server's message for a refused request. Other errors are passed to the callback. */
  handleError(error: unknown, callback?: (error: unknown) => void): void {
    if (isExplained(error)) ActionModal.alertTip(t('提示'), serverMessage(error, t('操作失败了')));
    else callback?.(error);
  },
};
