/*
 * Draws one entry of a file list as a card with a picture, its name, and chips for building and
 * specialty. The picture comes from useFilePicture, and an icon takes its place while there is
 * none or when it cannot be displayed. The card only reports a press; what opening means is left
 * to the caller.
 */
import { useState } from 'react';
import { Image, Pressable, StyleSheet, View } from 'react-native';
import { color, font, radius, space } from '#/core/tokens';
import { useFilePicture } from '#/media/useFilePicture';
import { type BimFile, parseBimFileName } from '#/services/bimFiles';
import { AppText } from '#/widgets/AppText';
import { fileIcon } from '#/widgets/documents/fileIcon';
import { loadIcon } from '#/widgets/icons/icons';

/**
 * Only the fields that the card reads, so entries from other sources can be shown without being
 * complete files.
 */
export type ShownFile = Pick<BimFile, 'name' | 'folder' | 'buildingName' | 'specialtyName' | 'imgInfo'>;

interface Props {
  file: ShownFile;
  onPress: () => void;
}

/** A drawing, a model or a folder in a list. */
export function FileCard({ file, onPress }: Props) {
  // The last three can be absent. Without imgInfo, the spread below adds nothing, and without
  // building and specialty the row of chips is left out.
  const { folder, buildingName, specialtyName, imgInfo } = file;
  const name = parseBimFileName(file.name);
  // A folder passes no containerId, even if its imgInfo names a version.
  const picture = useFilePicture({ ...imgInfo, containerId: folder ? undefined : imgInfo?.versionId });
  // Remembers which picture failed, not merely that one did. If the card later receives another
  // picture, the two differ and the new one is tried, whereas a plain flag would keep the icon for
  // good.
  const [broken, setBroken] = useState('');
  // The icon of a file is chosen from its parsed name, the same text that the card displays.
  const icon = folder ? loadIcon('icon_blueprint_file') : fileIcon(name);
  const words = [buildingName, specialtyName].filter(Boolean);
  return (
    <Pressable role="button" style={({ pressed }) => [styles.card, pressed && styles.pressed]} onPress={onPress}>
      <View style={styles.frame}>
        {picture && broken !== picture ? (
          <Image source={{ uri: picture }} style={styles.picture} onError={() => setBroken(picture)} />
        ) : (
          <Image source={icon} style={styles.icon} resizeMode="contain" />
        )}
      </View>
      <View style={styles.texts}>
        <AppText style={styles.name} numberOfLines={2} ellipsizeMode="middle">
          {name}
        </AppText>
        {words.length > 0 && (
          <View style={styles.chips}>
            {words.map((word) => (
              <AppText key={word} numberOfLines={1} style={styles.chip}>
                {word}
              </AppText>
            ))}
          </View>
        )}
      </View>
      <Image source={loadIcon('icon_arrow_right_gray')} style={styles.arrow} />
    </Pressable>
  );
}

/**
 * The frame is 80 high and the padding adds 10 above and below, which gives exactly the minimum
 * height of 100. Because the frame has a fixed size, a card does not change its height when a
 * picture replaces the smaller icon.
 */
const styles = StyleSheet.create({
  card: {
    minHeight: 100,
    marginHorizontal: space.card,
    marginBottom: 10,
    padding: 10,
    flexDirection: 'row',
    alignItems: 'center',
    gap: 12,
    borderRadius: radius.card,
    backgroundColor: color.white,
    outlineOffset: -2,
  },
  pressed: { opacity: 0.6 },
  frame: {
    width: 80,
    height: 80,
    alignItems: 'center',
    justifyContent: 'center',
    borderRadius: 4,
    backgroundColor: color.page,
    overflow: 'hidden',
  },
  picture: { width: 80, height: 80 },
  icon: { width: 52, height: 52 },
  texts: { flex: 1, gap: 8 },
  name: { color: color.text, fontSize: font.value },
  chips: { flexDirection: 'row', flexWrap: 'wrap', gap: 6 },
  chip: {
    maxWidth: '100%',
    paddingHorizontal: 8,
    paddingVertical: 3,
    borderRadius: 4,
    color: color.textSecond,
    backgroundColor: color.line,
    fontSize: font.note,
  },
  arrow: { width: 16, height: 16 },
});
