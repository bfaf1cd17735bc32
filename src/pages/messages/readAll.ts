import { MESSAGE_TYPE_MARK_UP } from '#/core/constants';
import { t } from '#/core/i18n';
import { type Id, sameId } from '#/core/ids';
import { storage } from '#/core/session';
import { emit } from '#/platform/events';
import { perform } from '#/records';
import { MESSAGE_COUNTS, messageAllRead } from '#/services/messages';
import { presentUser } from '#/services/tenant/place';
import { RequestError } from '#/transport/request';
import { MESSAGES_READ, type MessageType } from './MessageList';

/** The server answers with this error if there are no unread messages. */
const hasNoUnread = (error: unknown): boolean => {
  try {
    const body = error instanceof RequestError ? JSON.parse(error.body) : undefined;
    return Object(body).code === 'ERROR_DATA_CONSTRAINT';
  } catch {
    return false;
  }
};

/** Marks all messages of a type as read. */
export async function readAll(projectId: Id, type: MessageType): Promise<void> {
  const work = async () => {
    try {
      await messageAllRead(projectId, type);
    } catch (error) {
      if (!hasNoUnread(error)) throw error;
    }
  };
  const user = presentUser();
  if (!(await perform(work, { busy: t('正在执行...'), done: t('操作成功'), failed: t('操作失败') }))) return;
  // The device only stores the counts of the current project.
  if (user.isPresent() && sameId(projectId, storage.loadProject(null, true))) {
    const counts = storage.getMessageNumberInfo();
    const next = { ...counts, [type === MESSAGE_TYPE_MARK_UP ? 'markupCount' : 'noticeCount']: 0 };
    storage.saveMessageNumberInfo(next);
    emit(MESSAGE_COUNTS, next);
  }
  emit(MESSAGES_READ);
}
