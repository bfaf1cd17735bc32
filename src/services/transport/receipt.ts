import { t } from '#/core/i18n';
import { RequestError, refusalText } from './RequestError';

const saysYes = (text: string): boolean => {
  try {
    const answer: unknown = JSON.parse(text);
    const { success, error, status } = Object(answer);
    return Boolean(answer) && success !== false && !error && !(Number(status) >= 400);
  } catch {
    return false;
  }
};

/**
 * A submitted form counts as stored only when the server says so. Nothing, half a text or the page of a proxy is no
 * receipt: the form stays with the user, and goes out again under the same key.
 */
export const checkReceipt = (text: string): void => {
  if (!saysYes(text)) throw new RequestError(refusalText(text) || t('提交失败'), { body: text });
};
