/*
 * Lists the messages of one type in a project, page by page, and opens or answers them. Opening
 * and replying both go through noteRead first, which marks the message here, tells the server, and
 * lowers the stored count before publishing it. The list loads again when MESSAGES_READ is
 * published.
 */
import { useState } from 'react';
import { StyleSheet } from 'react-native';
import { MESSAGE_TYPE_MARK_UP, type MESSAGE_TYPE_NOTIFICATION } from '#/core/constants';
import { t } from '#/core/i18n';
import type { Id } from '#/core/ids';
import { logError } from '#/core/log';
import { type Navigator, storage } from '#/core/session';
import { emit, ownTopic } from '#/platform/events';
import { MessageOpener } from '#/rights/messages/MessageOpener';
import { MESSAGE_COUNTS, messageMessages, messageRead, type ShownMessage } from '#/services/messages';
import { RequestError } from '#/transport/request';
import { RecordList } from '#/widgets/lists/RecordList';
import { useRecords } from '#/widgets/lists/useRecords';
import { NoDataView } from '#/widgets/NoDataView';
import { MessageCard } from './MessageCard';

export type MessageType = typeof MESSAGE_TYPE_MARK_UP | typeof MESSAGE_TYPE_NOTIFICATION;

/** Published when all messages of a type have been marked as read. */
export const MESSAGES_READ = ownTopic('messagesRead');

interface Props {
  navigation: Navigator;
  type: MessageType;
  projectId: Id;
  /** Called when the list loads, because the counts beside it may have changed. */
  onReload?: () => void;
}

/** The messages of one type, newest first. */
export function MessageList({ navigation, type, projectId, onReload }: Props) {
  const isMarkup = type === MESSAGE_TYPE_MARK_UP;
  const list = useRecords({
    load: async (page) => {
      const answer = await messageMessages(projectId, page, type);
      // Without an answer the load has to fail, or the list would be handed an empty value in
      // place of a page.
      if (!answer) throw new RequestError(t('加载失败'));
      return answer;
    },
    query: { type, projectId },
    reloadOn: [MESSAGES_READ],
    onReload,
  });
  // Ids read since this list was mounted. The loaded messages keep their old beRead, so both have
  // to be consulted.
  const [read, setRead] = useState<ReadonlySet<Id>>(new Set());

  const wasRead = ({ id, beRead }: ShownMessage) => beRead || read.has(id);
  const noteRead = (message: ShownMessage) => {
    // Keeps the count right: opening a message and replying to it later lowers the count by 1, not
    // by 2.
    if (wasRead(message)) return;
    // React notices only a new Set. The updater form keeps the ids of calls that follow each other
    // quickly.
    setRead((before) => new Set(before).add(message.id));
    // The counts are loaded again only after the server has accepted the change. If the request
    // fails, the error is logged and the message still looks read here.
    messageRead(message.id).then(onReload, (error) => logError('messageRead', error));
    storage.updateMessageNumberInfo({ [isMarkup ? 'markupCountUpdate' : 'noticeCountUpdate']: -1 });
    // Must follow the update above, since it publishes the numbers that were just stored.
    emit(MESSAGE_COUNTS, storage.getMessageNumberInfo());
  };
  const open = async (message: ShownMessage) => {
    noteRead(message);
    if (isMarkup) await MessageOpener.openMarkupMessageDetail(navigation, { ...message });
    else if (!(await MessageOpener.openNotificationDetail(navigation, { ...message }))) {
      // For notifications that the opener does not handle. The copy is marked as read because the
      // message itself may still say otherwise.
      storage.pushNext(navigation, 'MessageDetailPage', { item: { value: { ...message, beRead: true } } });
    }
  };
  const reply = (message: ShownMessage) => {
    noteRead(message);
    // Not awaited, as nothing here depends on the result.
    void MessageOpener.openMarkupMessageReply(navigation, { ...message });
  };
  return (
    <RecordList
      list={list}
      cardWidth={380}
      contentStyle={styles.list}
      empty={<NoDataView type="TYPE_NO_MESSAGE_CENTER" />}
      renderRow={({ item }) => (
        <MessageCard
          message={item}
          isRead={wasRead(item)}
          title={isMarkup ? item.messageSenderShow : item.messageTypeShow}
          numberOfLines={isMarkup ? 2 : 3}
          onPress={() => void open(item)}
          onReply={isMarkup ? () => reply(item) : undefined}
        />
      )}
    />
  );
}

const styles = StyleSheet.create({ list: { paddingTop: 10 } });
