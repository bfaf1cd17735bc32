import { formatUnixtimestampMessage, MESSAGE_TYPE_NOTIFICATION } from '#/core/constants';
import { EditionConfig } from '#/core/edition';
import { t } from '#/core/i18n';
import { type MaybeNavigator, storage } from '#/core/session';
import type { OpenableMessage } from './message';

interface MessageText {
  messageType?: string;
  messageContent?: string;
}

/** The content of a notification is JSON with its text. Any other content is the text itself. */
const textOf = (content: string, messageType: string): MessageText => {
  const plain = { messageContent: content };
  if (messageType !== MESSAGE_TYPE_NOTIFICATION) return plain;
  try {
    const record: unknown = JSON.parse(content);
    return typeof record === 'object' && record ? record : plain;
  } catch {
    return plain;
  }
};

export const openDefaultDetail = async (navigation: MaybeNavigator, message: OpenableMessage): Promise<true> => {
  const { content = '{}', sendTime = Date.now(), messageType = MESSAGE_TYPE_NOTIFICATION } = message;
  const text = textOf(content, messageType);
  const value = {
    beRead: true,
    ...message,
    messageTypeShow: text.messageType ?? t('系统'),
    messageTimeShow: formatUnixtimestampMessage(sendTime),
    contentShow: text.messageContent ?? '',
    messageSenderId: message.creatorId ?? 0,
    messageSenderShow: message.creatorName ?? t('系统'),
  };
  storage.pushNext(navigation, 'MessageDetailPage', { item: { value } });
  return true;
};

/** A message about a task opens the user's to-do list. */
export const openTaskDetail = async (navigation: MaybeNavigator): Promise<true> => {
  if (EditionConfig.showToDoList?.()) storage.pushNext(navigation, 'MyToDoListPage', { title: t('我的待办') });
  else {
    const title = EditionConfig.isMorvisk?.() ? t('我的待办') : t('审批待办');
    storage.pushNext(navigation, 'TaskApprovalListPage', { title });
  }
  return true;
};
