/*
 * Draws a version as a card with its name, an optional tag for a released version and an optional
 * time. The same card serves as a button or as plain information, depending on whether onPress is
 * given. It keeps no state, so the parent decides which version is marked as selected.
 */
import { Image, Pressable, StyleSheet, View } from 'react-native';
import { formatUnixtimestamp } from '#/core/constants';
import { t } from '#/core/i18n';
import { AppTheme } from '#/core/theme';
import { color, font, radius, size, space, stateTag } from '#/core/tokens';
import { StateTag } from '#/records';
import type { DocVersion } from '#/services/documents';
import { AppText } from '#/widgets/AppText';
import { loadIcon } from '#/widgets/icons/icons';

interface Props {
  /**
   * A missing updateTime or one of 0 hides the time line. The value is turned into a boolean
   * first, because a bare 0 would otherwise be rendered outside of a text element.
   */
  version: DocVersion;
  /** This version was opened last. */
  selected?: boolean;
  /**
   * Without it, the card is disabled, has no button role and shows no arrow, so nothing suggests
   * that it can be opened.
   */
  onPress?: () => void;
}

/** A version of drawings or models. */
export const DocVersionItemView = ({ version, selected, onPress }: Props) => (
  <Pressable
    role={onPress ? 'button' : undefined}
    disabled={!onPress}
    style={({ pressed }) => [styles.row, pressed && styles.pressed]}
    onPress={onPress}
  >
    <Image source={loadIcon('icon_blueprint_file')} style={styles.icon} resizeMode="contain" />
    <View style={styles.texts}>
      <View style={styles.line}>
        <AppText style={[styles.name, selected && { color: AppTheme.labelTextActionColor }]}>
          {version.versionName}
        </AppText>
        {version.released && <StateTag text={t('封版')} colours={stateTag.done} />}
      </View>
      {!!version.updateTime && <AppText style={styles.time}>{formatUnixtimestamp(version.updateTime)}</AppText>}
    </View>
    {onPress && <Image source={loadIcon('icon_arrow_right_gray')} style={styles.arrow} />}
  </Pressable>
);

/**
 * The name may shrink, so a long one wraps within the card and leaves room for the tag beside it.
 * The cards bring their own side margins and a gap below, so a parent needn't add spacing between
 * them.
 */
const styles = StyleSheet.create({
  row: {
    minHeight: size.row,
    flexDirection: 'row',
    alignItems: 'center',
    gap: 12,
    marginHorizontal: space.card,
    marginBottom: 8,
    padding: space.card,
    borderRadius: radius.card,
    backgroundColor: color.white,
  },
  pressed: { opacity: 0.6 },
  icon: { width: 32, height: 32 },
  texts: { flex: 1, gap: 4 },
  line: { flexDirection: 'row', alignItems: 'center', gap: 8 },
  name: { flexShrink: 1, color: color.text, fontSize: font.value },
  time: { color: color.hint, fontSize: font.note },
  arrow: { width: 16, height: 16 },
});
