/*
 * Draws a square tile with an icon and a word near its bottom edge, and leaves what a press does
 * to the caller. The `icon` prop decides all that differs between a photo and a video: the
 * picture, its size, its tint and the word.
 */
import { Image, Pressable, type StyleProp, StyleSheet, type ViewStyle } from 'react-native';
import { t } from '#/core/i18n';
import { font, size, stateTag } from '#/core/tokens';
import { AppText } from '../AppText';
import { loadIcon } from '../icons/icons';

interface Props {
  /**
   * Each name is also a key of `styles`, which sets the size of the icon. The word and the tint
   * treat everything except 'icon_video' as a photo.
   */
  icon: 'icon_add_picture' | 'icon_video';
  label: string;
  onPress: () => void;
  style?: StyleProp<ViewStyle>;
}

/** The tile after the photos or videos of a field that adds another one. */
export const AddTile = ({ icon, label, onPress, style }: Props) => (
  <Pressable role="button" aria-label={label} style={[styles.tile, style]} onPress={onPress}>
    <Image
      source={loadIcon(icon)}
      style={styles[icon]}
      tintColor={icon === 'icon_video' ? stateTag.draft.text : undefined}
    />
    <AppText style={styles.word}>{t(icon === 'icon_video' ? '视频' : '照片')}</AppText>
  </Pressable>
);

const styles = StyleSheet.create({
  tile: {
    width: size.photoTile,
    height: size.photoTile,
    marginTop: 5,
    marginRight: 5,
    alignItems: 'center',
    justifyContent: 'center',
    backgroundColor: stateTag.draft.ground,
  },
  icon_add_picture: { width: size.photoTile, height: size.photoTile },
  icon_video: { width: 32, height: 32 },
  word: { position: 'absolute', bottom: 3, color: stateTag.draft.text, fontSize: font.note },
});
