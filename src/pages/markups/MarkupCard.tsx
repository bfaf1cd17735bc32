import { Image, StyleSheet, View } from 'react-native';
import { t } from '#/core/i18n';
import { color, font, stateTag } from '#/core/tokens';
import { CardAction, CardFoot, RecordCard, StateTag } from '#/records';
import type { Markup } from '#/services/markups';
import { useReachesServer } from '#/transport/network/connection';
import { AppText } from '#/widgets/AppText';
import { loadIcon } from '#/widgets/icons/icons';
import { AuthorLine } from './AuthorLine';
import { MarkupPicture } from './MarkupPicture';
import type { MarkupDocument } from './target';

interface Props {
  markup: Markup;
  document: MarkupDocument;
  onPress: () => void;
  onReply: () => void;
  onShowPlace?: () => void;
}

/** A markup in the list of its document. */
export function MarkupCard({ markup, document, onPress, onReply, onShowPlace }: Props) {
  const isOnline = useReachesServer();
  const { markupId, description = '', closed, commentCount = 0 } = markup;
  const flag = (
    <View style={styles.state}>
      {closed && <StateTag text={t('批注已关闭')} colours={stateTag.done} />}
      <View role="img" aria-label={`${t('评论')} ${commentCount}`} style={styles.comments}>
        <Image source={loadIcon('icon_preview_menu_markup')} style={styles.icon} tintColor={color.textSecond} />
        <AppText style={styles.count}>{`(${commentCount})`}</AppText>
      </View>
    </View>
  );
  return (
    <RecordCard
      header={<AuthorLine {...markup} />}
      onPress={onPress}
      foot={
        <CardFoot flag={flag}>
          {onShowPlace && <CardAction record={description} action={{ text: t('查看位置'), onPress: onShowPlace }} />}
          {!closed && isOnline && (
            <CardAction record={description} action={{ text: t('发表评论'), tone: 'main', onPress: onReply }} />
          )}
        </CardFoot>
      }
    >
      {!!description && (
        <AppText style={styles.description} numberOfLines={5}>
          {description}
        </AppText>
      )}
      <MarkupPicture containerId={document.modelVersionId} markupId={markupId} />
    </RecordCard>
  );
}

const styles = StyleSheet.create({
  description: { marginBottom: 8, color: color.text, fontSize: font.value },
  state: { flexDirection: 'row', alignItems: 'center', gap: 8 },
  comments: { flexDirection: 'row', alignItems: 'center', gap: 4 },
  icon: { width: 16, height: 16 },
  count: { color: color.textSecond, fontSize: font.body },
});
