import { use } from 'react';
import { Image, Pressable, StyleSheet, useWindowDimensions, View } from 'react-native';
import { t } from '#/core/i18n';
import { color, font, radius, space } from '#/core/tokens';
import { BelowBand, useSectionWidth } from '#/shell/menu/mainPage';
import { AppText } from '#/widgets/AppText';
import { loadIcon } from '#/widgets/icons/icons';

interface Props {
  title: string;
  /** Not shown if undefined. */
  count?: number;
  onPress: () => void;
}

/** A card with the number of open items. A press opens their list. */
export function SummaryCard({ title, count, onPress }: Props) {
  // Only a card over the whole width overlaps the band. Others are aligned with the sections beside them.
  const isAlone = useSectionWidth() === useWindowDimensions().width;
  const isOverBand = use(BelowBand) && isAlone;
  return (
    <Pressable
      role="button"
      style={({ pressed }) => [styles.card, isOverBand && styles.overBand, pressed && styles.pressed]}
      onPress={onPress}
    >
      <Image source={loadIcon('icon_vomal_ren_wu_bg')} style={styles.picture} />
      <View style={styles.line}>
        <AppText numberOfLines={1} style={styles.title}>
          {title}
        </AppText>
        {count !== undefined && <AppText style={styles.count}>{t('{{count}}项', { count })}</AppText>}
      </View>
      <View style={styles.line}>
        <AppText style={styles.hint}>{t('点击查看详情')}</AppText>
        <Image source={loadIcon('icon_arrow_right_gray')} style={styles.arrow} />
      </View>
    </Pressable>
  );
}

const styles = StyleSheet.create({
  card: {
    minHeight: 84,
    justifyContent: 'center',
    gap: 6,
    margin: space.card,
    marginTop: 0,
    paddingHorizontal: 16,
    borderRadius: radius.card,
    backgroundColor: '#E2EFFF',
    overflow: 'hidden',
  },
  /** Overlaps the band, including the margin below it. */
  overBand: { marginTop: -15 - space.card },
  pressed: { opacity: 0.8 },
  /** The left part of the picture has a single colour, which fills the rest of a wide window. */
  picture: { position: 'absolute', right: 0, top: 0, width: 307, height: 84 },
  line: { flexDirection: 'row', alignItems: 'center', gap: 8 },
  title: { flexShrink: 1, color: color.textStrong, fontSize: font.value, fontWeight: 'bold' },
  count: { flexShrink: 0, color: color.textStrong, fontSize: font.value, fontWeight: 'bold' },
  hint: { color: color.hint, fontSize: font.note },
  arrow: { width: 12, height: 12 },
});
