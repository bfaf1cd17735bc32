/*
 * Draws a pressable row with a project's thumbnail, its name, an optional note and an arrow. It
 * keeps no state and loads no project data itself: the caller passes the project and decides what
 * a press opens. An `objectId` takes precedence over a `url`, and without either an icon fills the
 * place of the picture.
 */
import { Image, Pressable, StyleSheet, View } from 'react-native';
import { color, font, size, space } from '#/core/tokens';
import type { ProjectForm } from '#/services/projects';
import { AppText } from '#/widgets/AppText';
import { loadIcon } from '#/widgets/icons/icons';
import { ThumbnailImage } from '#/widgets/media/ThumbnailImage';

interface Props {
  project: ProjectForm;
  /**
   * If undefined or empty, its line is left out and the name stands alone.
   */
  note?: string;
  onPress: () => void;
}

/** The picture and the name of a project. */
export const PictureHeader = ({ project: { name = '', objectId, url }, note, onPress }: Props) => (
  <Pressable role="button" style={({ pressed }) => [styles.head, pressed && styles.pressed]} onPress={onPress}>
    {objectId || url ? (
      <ThumbnailImage objectId={objectId} url={objectId ? undefined : url} resizeMode="cover" style={styles.picture} />
    ) : (
      <View style={[styles.picture, styles.none]}>
        <Image source={loadIcon('icon_choose_project_item')} style={styles.icon} />
      </View>
    )}
    <View style={styles.texts}>
      <AppText style={styles.name}>{name}</AppText>
      {!!note && <AppText style={styles.note}>{note}</AppText>}
    </View>
    <Image source={loadIcon('icon_arrow_right_gray')} style={styles.arrow} />
  </Pressable>
);

/**
 * The thumbnail of 112 by 63 has the same 16:9 proportions as the frame in ClipImagePage, so a
 * picture clipped there loses practically nothing to `cover`. Keep the two in step.
 */
const styles = StyleSheet.create({
  head: {
    flexDirection: 'row',
    alignItems: 'center',
    gap: space.card,
    marginBottom: 10,
    paddingHorizontal: space.row,
    paddingVertical: space.card,
    backgroundColor: color.row,
    outlineOffset: -2,
  },
  pressed: { backgroundColor: color.line },
  picture: { width: 112, height: 63, borderRadius: 4 },
  none: { alignItems: 'center', justifyContent: 'center', backgroundColor: color.page },
  icon: { width: size.icon, height: size.icon },
  texts: { flex: 1, gap: 4 },
  name: { color: color.text, fontSize: font.title, fontWeight: 'bold' },
  note: { color: color.textSecond, fontSize: font.body },
  arrow: { width: 16, height: 16 },
});
