import { t } from '#/core/i18n';
import { storage } from '#/core/session';
import { LoginChanged, RequestError, serverMessage } from '#/transport/RequestError';
import type { JsonReply, RequestOptions } from '#/transport/request';

/** Whether the server itself refuses a request, so that repeating it is useless. */
export const isRefused = (error: unknown): boolean => {
  const status = (error instanceof RequestError ? error.response?.status : Object(error).status) ?? 0;
  return status === 403 || status === 404;
};

/**
 * Whether the server withholds a record, because it was deleted or the user may not read it. A refusal without a message
 * comes from a proxy, which knows nothing about the record.
 */
export const isWithheld = (error: unknown): boolean => isRefused(error) && serverMessage(error, '') !== '';

const currentLogin = () => `${storage.getUserId()} ${storage.getTenantId()}`;

/**
 * How an item sends its requests. Only the server answers them, never a copy on the device, and a missing reply is an
 * error. If the user logs out or changes the tenant, no more requests are sent with the other login.
 */
export const serverRequests = (more?: RequestOptions) => {
  const owner = currentLogin();
  const isOwner = () => currentLogin() === owner;
  const checkOwner = (): void => {
    if (!isOwner()) throw new LoginChanged();
  };
  const ask = async <T>(
    send: (options: RequestOptions) => Promise<JsonReply<T> | undefined>,
  ): Promise<JsonReply<T>> => {
    checkOwner();
    const reply = await send({ forceFetch: true, silent: true, ...more });
    if (!reply) throw new RequestError(t('服务器没有回复'));
    return reply;
  };
  return { ask, isOwner, checkOwner };
};
