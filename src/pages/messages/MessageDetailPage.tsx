/*
 * Displays type, time and text of one message, taken entirely from the route's parameters. Nothing
 * is loaded here and nothing is marked as read, so the caller has to do that before it opens the
 * page.
 */
import { ScrollView, StyleSheet, View } from 'react-native';
import { t } from '#/core/i18n';
import type { Navigator } from '#/core/session';
import { color, font, inColumn, space } from '#/core/tokens';
import type { ShownMessage } from '#/services/messages';
import { AppText } from '#/widgets/AppText';
import { Page } from '#/widgets/Page';
import { MessageText } from './MessageText';

type Texts = Pick<ShownMessage, 'messageTypeShow' | 'messageTimeShow' | 'contentShow'>;

interface Props {
  navigation: Navigator;
  /**
   * The message lies under item.value, which is the shape that MessageList passes on.
   */
  route: { params?: { title?: string; item?: { value?: Partial<Texts> } } };
}

/** Shows a message that consists of text only. */
export default function MessageDetailPage({ navigation, route }: Props) {
  // Every level may be missing. The page then still renders, with the default title and empty
  // fields. MessageList passes no title, so its messages get the default one.
  const { title, item } = route.params ?? {};
  const { messageTypeShow, messageTimeShow, contentShow } = item?.value ?? {};
  return (
    <Page navigation={navigation} title={title ?? t('消息详情')}>
      <ScrollView contentContainerStyle={styles.page}>
        <View style={styles.card}>
          <AppText role="heading" aria-level={2} style={styles.title}>
            {messageTypeShow}
          </AppText>
          <AppText style={styles.time}>{messageTimeShow}</AppText>
          <MessageText content={contentShow} />
        </View>
      </ScrollView>
    </Page>
  );
}

const styles = StyleSheet.create({
  page: { ...inColumn.reading, paddingVertical: 10 },
  card: { gap: 8, padding: space.row, backgroundColor: color.row },
  title: { color: color.text, fontSize: font.title, fontWeight: 'bold' },
  time: { color: color.textSecond, fontSize: font.note },
});
