/*
 * Draws the bar that tells the user how long photos are kept and offers a round camera button. It
 * holds no state: the caller supplies the finished text for the limit and decides in `onPress`
 * what a press does. An empty view as wide as the button stands before the text, so that the text
 * stays in the middle between them.
 */
import { Image, Pressable, StyleSheet, View } from 'react-native';
import { useSafeAreaInsets } from 'react-native-safe-area-context';
import { t } from '#/core/i18n';
import { AppTheme } from '#/core/theme';
import { color, font } from '#/core/tokens';
import { AppText } from '#/widgets/AppText';
import { loadIcon } from '#/widgets/icons/icons';
import { albumBar } from './albumBar';
import { galleryTexts } from './texts';

interface Props {
  /** How long photos are kept, as a text for the user. */
  limit: string;
  onPress: () => void;
}

/** The bar below the client's own album, with a button to take more photos. */
export function CameraBar({ limit, onPress }: Props) {
  // The inset is added to the usual padding of 8, so an inset of 34 gives 42.
  const { bottom } = useSafeAreaInsets();
  return (
    <View style={[styles.bar, { paddingBottom: bottom + 8 }]}>
      <View style={styles.side} />
      <AppText style={styles.text}>{galleryTexts.GALLERY_LIMIT_TIP(limit)}</AppText>
      <Pressable
        role="button"
        aria-label={t('拍照')}
        style={({ pressed }) => [styles.side, { backgroundColor: AppTheme.btnPrimaryColor }, pressed && styles.faint]}
        onPress={onPress}
      >
        <Image source={loadIcon('icon_rtc_screen_shot')} style={styles.icon} />
      </Pressable>
    </View>
  );
}

const styles = StyleSheet.create({
  bar: albumBar,
  side: { width: 56, height: 56, borderRadius: 28, alignItems: 'center', justifyContent: 'center' },
  faint: { opacity: 0.5 },
  text: { flexShrink: 1, fontSize: font.note, color: color.textSecond, textAlign: 'center' },
  icon: { width: 28, height: 28 },
});
