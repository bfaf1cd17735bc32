import { t } from '#/core/i18n';
import { type JsonReply, RequestError, type RequestOptions, requestJSON } from '../request';

interface BillWrite {
  method: 'POST' | 'PUT' | 'DELETE';
  body?: object;
  /** The same for every try of one opened form, so that the server keeps one record. */
  submitKey?: string;
}

/** Every change of a bill goes this way. Without the server nothing is changed yet, and the user is told so. */
export const writeBill = async <T = unknown>(
  path: string,
  { method, body, submitKey }: BillWrite,
): Promise<JsonReply<T>> => {
  const options: RequestOptions = {
    method,
    body: body && JSON.stringify(body),
    idempotencyKey: submitKey,
    online: true,
  };
  const reply = await requestJSON<T>(path, options);
  // The login has ended: the record may not count as stored.
  if (!reply) throw new RequestError(t('登录已失效，请重新登录'));
  return reply;
};
