import { t } from '#/core/i18n';
import { storage } from '#/core/session';
import { UserError } from '#/core/UserError';
import { Toast } from '#/widgets/overlay/Toast';
import { RequestError, serverMessage } from './request';

/** Shows an error message. After a logout it shows nothing, because the login page gives the actual reason. */
export const showFailure = (text: string): void => {
  if (storage.isLogin()) Toast.info(text, 2);
};

/** Returns the error's own message for a missing connection or a timeout, otherwise the server's or the given one. */
export const reasonOf = (error: unknown, text: string): string => {
  const hasOwnMessage = error instanceof UserError || (error instanceof RequestError && !error.response && !error.body);
  if (hasOwnMessage) return error.message;
  // A gateway that no longer waits for the server does not know whether the server has made a change.
  const isTimeout = error instanceof RequestError && error.response?.status === 504;
  return serverMessage(error, isTimeout ? t('请求超时，请稍后重试') : text);
};

/** Shows why the server has refused, or the given text if it has sent no reason. */
export const toastServerMessage = (error: unknown, text: string): void => showFailure(serverMessage(error, text));
