import { Image, Pressable, StyleSheet, View } from 'react-native';
import { t } from '#/core/i18n';
import type { Id } from '#/core/ids';
import { color, font } from '#/core/tokens';
import type { Markup } from '#/services/markups';
import { AppText } from '#/widgets/AppText';
import { loadIcon } from '#/widgets/icons/icons';
import { AuthorLine } from './AuthorLine';
import { MarkupPicture } from './MarkupPicture';

interface Props {
  markup: Markup;
  containerId: Id;
  /** The number of comments. */
  total: number;
  /** The action for a press on the picture. */
  action: { text: string; onPress: () => void };
}

/** The markup itself, above its comments. */
export const MarkupHeader = ({ markup, containerId, total, action }: Props) => (
  <>
    <View style={styles.markup}>
      <AuthorLine {...markup} />
      {!!markup.description && <AppText style={styles.description}>{markup.description}</AppText>}
      <Pressable
        role="button"
        aria-label={action.text}
        style={({ pressed }) => pressed && styles.pressed}
        onPress={action.onPress}
      >
        <MarkupPicture containerId={containerId} markupId={markup.markupId} />
      </Pressable>
    </View>
    <View style={styles.band} />
    <View style={styles.total}>
      <Image source={loadIcon('icon_preview_menu_markup')} style={styles.icon} tintColor={color.textSecond} />
      <AppText role="heading" aria-level={2} style={styles.text}>{` ${t('评论({{total}})', { total })}`}</AppText>
    </View>
  </>
);

const styles = StyleSheet.create({
  markup: { paddingHorizontal: 16, paddingBottom: 16 },
  description: { marginBottom: 8, color: color.text, fontSize: font.value },
  pressed: { opacity: 0.6 },
  band: { height: 14, backgroundColor: color.page },
  total: {
    flexDirection: 'row',
    alignItems: 'center',
    paddingHorizontal: 12,
    paddingVertical: 12,
    borderBottomWidth: 1,
    borderColor: color.line,
  },
  icon: { width: 18, height: 18 },
  text: { color: color.text, fontSize: font.value },
});
