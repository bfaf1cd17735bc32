/*
 * Draws a banner across the full width with a paragraph below it.
 */
import { Image, StyleSheet } from 'react-native';
import { color, font, lineHeight, space } from '#/core/tokens';
import { AppText } from '#/widgets/AppText';
import { loadIcon } from '#/widgets/icons/icons';

/** The picture and text above the settings for offline work. */
export const Intro = ({ text }: { text: string }) => (
  <>
    <Image source={loadIcon('icon_offline_manage_bg')} style={styles.picture} resizeMode="cover" />
    <AppText style={styles.text}>{text}</AppText>
  </>
);

/**
 * The height follows from the width: a banner 375 wide is 160 high, and one 750 wide is 320 high.
 */
const styles = StyleSheet.create({
  picture: { width: '100%', height: 'auto', aspectRatio: 375 / 160 },
  text: {
    padding: space.settings,
    color: color.textSecond,
    fontSize: font.body,
    lineHeight: lineHeight(font.body),
  },
});
