/*
 * Lays out one message as a RecordCard, with its time as the only line and its text below. The
 * card keeps no state: the caller decides what is read, how much text fits and what a press does.
 */
import { StyleSheet, View } from 'react-native';
import { t } from '#/core/i18n';
import { RecordCard } from '#/records';
import type { ShownMessage } from '#/services/messages';
import { Badge } from '#/widgets/Badge';
import { MessageText } from './MessageText';

interface Props {
  message: ShownMessage;
  /**
   * If it is left out, the message counts as unread and gets the dot.
   */
  isRead?: boolean;
  /** The sender, or the type of the message. */
  title: string;
  numberOfLines: number;
  onPress: () => void;
  /**
   * Its presence also decides the icon. Without it the card offers no reply action.
   */
  onReply?: () => void;
}

/** A message in a list. A dot marks it as unread. */
export const MessageCard = ({ message, isRead, title, numberOfLines, onPress, onReply }: Props) => (
  <RecordCard
    title={title}
    isName
    icon={onReply ? 'icon_preview_menu_markup' : 'icon_scroll_news_warning'}
    lines={[message.messageTimeShow]}
    state={
      isRead ? undefined : (
        <View role="img" aria-label={t('未读')}>
          <Badge type="dot" />
        </View>
      )
    }
    actions={onReply ? [{ text: t('回复'), onPress: onReply }] : []}
    onPress={onPress}
  >
    <View style={styles.text}>
      <MessageText content={message.contentShow} numberOfLines={numberOfLines} />
    </View>
  </RecordCard>
);

const styles = StyleSheet.create({ text: { marginTop: 2 } });
