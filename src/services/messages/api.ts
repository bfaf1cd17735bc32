/*
 * Builds the requests to the message service, for listing messages, marking them as read and
 * counting them by type. The functions hand back what `requestJSON` delivers, so unwrapping a
 * reply is left to the caller. The list and the summary translate the read status through the same
 * helper, which keeps their filters consistent.
 */
import { MESSAGE_STATUS_ALL, MESSAGE_STATUS_UNREAD, MESSAGE_TYPE_NOTIFICATION } from '#/core/constants/messages';
import type { Id } from '#/core/ids';
import type { Page } from '#/transport/ask';
import { query } from '#/transport/query';
import { requestJSON } from '#/transport/request';

/** A message as the server keeps it; `content` is JSON text for notifications. */
export interface Message {
  id: Id;
  content?: string;
  /** Milliseconds. */
  sendTime?: number;
  creatorId?: Id;
  creatorName?: string;
  messageType?: string;
  targetType?: string;
  targetId?: Id;
  deptId?: Id;
  link?: string;
  beRead?: boolean;
}

/** Which messages to load: all, the unread ones, or with any other number the read ones. */
export type MessageStatus = number;

export interface MessageQuery {
  size?: number;
  isRead?: MessageStatus;
  /**
   * Split at commas before sending, so `a,b` becomes a list of two.
   */
  sort?: string | null;
  keywords?: string | null;
}

interface MessageCount {
  messageType?: string;
  count?: number;
}

/**
 * Unread becomes false and all becomes null, so a status with an unfamiliar number counts as read.
 */
const readFilter = (status: MessageStatus) => ({
  isRead: status === MESSAGE_STATUS_ALL ? null : status !== MESSAGE_STATUS_UNREAD,
});

/**
 * The defaults replace only undefined, so a wrapper can pass on arguments it did not get.
 */
export const messageMessages = (
  deptId: Id | null | undefined,
  page = 0,
  type: string = MESSAGE_TYPE_NOTIFICATION,
  { size = 10, isRead = MESSAGE_STATUS_ALL, sort, keywords }: MessageQuery = {},
) =>
  requestJSON<Page<Message>>(
    `/message/messages/?${query({
      platform: 'MOBILE',
      deptId: deptId ?? '',
      messageType: type,
      page,
      size,
      ...readFilter(isRead),
      sort: sort ? sort.split(',') : null,
      keywords: keywords || null,
    })}`,
  );

/**
 * Covers one type per call. Without a type, only notifications are marked.
 */
export const messageAllRead = (deptId?: Id | null, type: string = MESSAGE_TYPE_NOTIFICATION) =>
  requestJSON<unknown>(
    `/message/messages/allRead?${query({ platform: 'MOBILE', messageType: type, deptId: deptId || null })}`,
    { method: 'PUT' },
  );

/**
 * Uses the same path as `messageAllRead` but names the messages, with the `ids` parameter repeated
 * for each one.
 */
export const messageBatchRead = (ids: Id[] = []) =>
  requestJSON<unknown>(`/message/messages/allRead?${ids.map((id) => query({ ids: id })).join('&')}`, {
    method: 'PUT',
  });

export const messageRead = (id: Id) => requestJSON<unknown>(`/message/messages/${id}/read`, { method: 'PUT' });

/**
 * Counts unread messages by default, whereas the list defaults to all.
 */
export const messageSummary = (deptId?: Id | null, isRead: MessageStatus = MESSAGE_STATUS_UNREAD) =>
  requestJSON<MessageCount[]>(
    `/message/messages/summary?${query({ platform: 'MOBILE', deptId: deptId || null, ...readFilter(isRead) })}`,
  );
