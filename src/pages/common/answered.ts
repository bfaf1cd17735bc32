import { t } from '#/core/i18n';
import type { JsonReply } from '#/services/request';

/** What the server said. No reply at all, as after the end of a login, is a failure and no empty answer. */
export function answered<T>(reply: JsonReply<T> | null | undefined): T {
  if (!reply) throw new Error(t('加载失败'));
  return reply.data;
}
