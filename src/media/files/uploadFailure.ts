import { t } from '#/core/i18n';
import { UserError } from '#/core/UserError';
import { isUnanswered } from '#/transport/RequestError';

/** The message for a failed upload: the reason if the user can act on it, else the given text. */
export const uploadFailure = (error: unknown, text: string): string => {
  if (error instanceof UserError) return error.message;
  return isUnanswered(error) ? t('暂无网络，请稍后重试') : text;
};
