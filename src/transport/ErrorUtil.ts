import { t } from '#/core/i18n';
import { ActionModal } from '#/widgets/dialogs/ActionModal';
import { RequestError, serverMessage } from './request';

/** A server that refuses explains itself in JSON; proxies and gateways do not. */
const isExplained = (error: unknown): error is RequestError => {
  if (!(error instanceof RequestError)) return false;
  try {
    return Boolean(JSON.parse(error.body));
  } catch {
    return false;
  }
};

export const ErrorUtil = {
  /** Shows what the server says about a refused request; any other failure goes to the callback. */
  handleError(error: unknown, callback?: (error: unknown) => void): void {
    if (isExplained(error)) ActionModal.alertTip(t('提示'), serverMessage(error, t('操作失败了')));
    else callback?.(error);
  },
};
