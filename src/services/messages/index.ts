import { formatUnixtimestampMessage } from '#/core/constants/formats';
import { MESSAGE_TYPE_MARK_UP, MESSAGE_TYPE_NOTIFICATION } from '#/core/constants/messages';
import { t } from '#/core/i18n';
import type { Id } from '#/core/ids';
import { logError } from '#/core/log';
import { type MessageNumbers, storage } from '#/core/session';
import { md5 } from '#/platform/crypto';
import { emit, ownTopic } from '#/platform/events';
import { type Page, rowsOf } from '#/transport/ask';
import { requireData } from '#/transport/request';
import type { Message, MessageQuery, MessageStatus } from './api';
import * as api from './api';

export * from './api';

/** A message as the lists show it. */
export interface ShownMessage extends Message {
  messageTypeShow: string;
  messageTimeShow: string;
  /** A text, or a list of its parts. */
  contentShow: unknown;
  messageSenderId: Id;
  messageSenderShow: string;
}

/** New unread counts are stored. */
export const MESSAGE_COUNTS = ownTopic<[numbers: MessageNumbers]>('messageCounts');

interface UnreadCounts {
  noticeCount: number;
  markupCount: number;
}

interface NotificationContent {
  messageType?: string;
  messageContent?: string;
  /** JSON text with the parts of the message, or with data that only its sender understands. */
  messageData?: string;
}

/** The newer home page shows the messages of all projects together. */
const scopeOf = (deptId?: Id | null): Id | null | undefined => (storage.isNewArchitecture() ? '' : deptId);

const parse = <T>(text: string | undefined): T | undefined => {
  try {
    return text ? JSON.parse(text) : undefined;
  } catch {
    return undefined;
  }
};

const contentOf = ({ content = '{}', messageType = MESSAGE_TYPE_NOTIFICATION }: Message): NotificationContent => {
  const record = messageType === MESSAGE_TYPE_NOTIFICATION ? parse<NotificationContent>(content) : undefined;
  return record && typeof record === 'object' ? record : { messageContent: content };
};

const toShownMessage = (message: Message): ShownMessage => {
  const { messageType = '', messageContent, messageData } = contentOf(message);
  const { creatorId = 0, creatorName = t('系统'), sendTime } = message;
  const data = parse<unknown>(messageData);
  const isText = Array.isArray(data) || typeof data !== 'object';
  return {
    ...message,
    messageTypeShow: messageType,
    messageTimeShow: sendTime ? formatUnixtimestampMessage(sendTime) : '',
    contentShow: (isText && data) || messageContent || t('这家伙什么也没有留下'),
    messageSenderId: creatorId,
    messageSenderShow: creatorName,
  };
};

export const messageMessages = async (
  deptId?: Id | null,
  page?: number,
  type?: string,
  options?: MessageQuery,
): Promise<Page<ShownMessage> | undefined> => {
  const reply = await api.messageMessages(scopeOf(deptId), page, type, options);
  return reply && { ...reply.data, content: rowsOf(reply.data).map(toShownMessage) };
};

export const messageAllRead = (deptId?: Id | null, type?: string) => api.messageAllRead(scopeOf(deptId), type);

/** The number of messages by their type. */
export const messageSummary = async (deptId?: Id | null, isRead?: MessageStatus): Promise<Record<string, number>> => {
  const summary: Record<string, number> = { NOTIFICATION: 0, MARK_UP: 0, SUBSCRIBE: 0, QUESTION: 0 };
  const counts = requireData(await api.messageSummary(scopeOf(deptId), isRead)) ?? [];
  for (const { messageType, count } of counts) {
    if (messageType) summary[messageType] = count ?? 0;
  }
  return summary;
};

/** Keeps the unread counts for the badges. A task belongs to one user in one project. */
export class MessageTask {
  private static held: MessageTask | null = null;
  private stopped = false;

  constructor(readonly taskKey: string) {}

  static taskKey(suffix = 'qrnMessageTask'): string {
    const project = storage.isNewArchitecture() ? '' : storage.loadProject();
    return md5(`${storage.getUserId()}-${storage.getMemberId()}-${project}-messageTask${suffix}`);
  }

  /** With a suffix, the existing task is reused only if user, member and project are the same. */
  static taskInstance(suffix?: string): MessageTask {
    const key = MessageTask.taskKey(suffix);
    const { held } = MessageTask;
    if (held && (!suffix || held.taskKey === key)) return held;
    held?.stopTask();
    MessageTask.held = new MessageTask(key);
    return MessageTask.held;
  }

  static clearInstance(): void {
    const { held } = MessageTask;
    MessageTask.held = null;
    held?.stopTask();
  }

  /** Without a reply, the counts stay unchanged. */
  async updateMessage(callback: (counts: UnreadCounts) => void): Promise<void> {
    this.stopped = false;
    const place = MessageTask.taskKey();
    let { noticeCount = 0, markupCount = 0 } = storage.getMessageNumberInfo() ?? {};
    try {
      const summary = await messageSummary(storage.loadProject(null, true));
      noticeCount = summary[MESSAGE_TYPE_NOTIFICATION] ?? 0;
      markupCount = summary[MESSAGE_TYPE_MARK_UP] ?? 0;
    } catch (error) {
      logError('updateMessage', error);
    }
    // Counts that arrive after a switch belong to the previous project.
    if (this.stopped || place !== MessageTask.taskKey()) return;
    const counts = { noticeCount, markupCount };
    storage.saveMessageNumberInfo(counts);
    emit(MESSAGE_COUNTS, counts);
    callback(counts);
  }

  stopTask(): void {
    this.stopped = true;
  }
}
