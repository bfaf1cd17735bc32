/*
 * Shows a file or folder as a card with a picture or icon above its name. The check mark and the
 * menu button appear only with their callbacks. Both lie over the pressable area as its siblings,
 * not inside it, so that pressing them doesn't also open the file.
 */
import { memo, useState } from 'react';
import { Image, Pressable, StyleSheet, View } from 'react-native';
import type { Id } from '#/core/ids';
import { color, font, radius } from '#/core/tokens';
import { useFilePicture } from '#/media/useFilePicture';
import { AppText } from '#/widgets/AppText';
import { DocCheckBoxView } from '#/widgets/documents/DocCheckBoxView';
import { DocMoreView } from '#/widgets/documents/DocMoreView';
import { fileIcon } from '#/widgets/documents/fileIcon';
import { loadIcon } from '#/widgets/icons/icons';
import type { EntryProps } from './FolderRow';

interface Props extends EntryProps {
  containerId: Id;
}

/**
 * With memo a tile is rendered again only if a prop or its own state changes, which callbacks
 * created anew on each render also count as.
 */
export const FileTile = memo((props: Props) => {
  const { file, containerId, onPress, onMore, onSelect, selected } = props;
  // The containerId stands after the spread, so it wins over one in the file, also when it is
  // undefined for a folder. The hook is called for folders too, because hooks must run on every
  // render.
  const picture = useFilePicture({ ...file, containerId: file.folder ? undefined : containerId });
  // Holds the address that failed to load instead of a flag. After a failure of "a" the icon is
  // shown for "a", but if the hook then returns "b", the two differ and "b" is tried.
  const [broken, setBroken] = useState('');
  const icon = file.folder ? loadIcon('file_folder') : fileIcon(file.name);
  return (
    <View style={styles.tile}>
      <Pressable
        role={onPress && 'button'}
        disabled={!onPress}
        aria-label={file.name}
        style={({ pressed }) => pressed && styles.pressed}
        onPress={() => onPress?.(file)}
      >
        <View style={styles.frame}>
          {picture && broken !== picture ? (
            <Image
              source={{ uri: picture }}
              style={StyleSheet.absoluteFill}
              resizeMode="cover"
              onError={() => setBroken(picture)}
            />
          ) : (
            <Image source={icon} style={styles.icon} />
          )}
        </View>
        <View style={styles.foot}>
          <AppText style={styles.name} numberOfLines={2}>
            {file.name}
          </AppText>
        </View>
      </Pressable>
      {onSelect && (
        <View style={styles.tick}>
          <DocCheckBoxView selected={!!selected} onSelect={() => onSelect(file)} label={file.name} />
        </View>
      )}
      {onMore && (
        <View style={styles.more}>
          <DocMoreView name={file.name} onMore={() => onMore(file)} />
        </View>
      )}
    </View>
  );
});

const styles = StyleSheet.create({
  tile: { margin: 6, borderRadius: radius.card, backgroundColor: color.white, overflow: 'hidden' },
  frame: { aspectRatio: 4 / 3, alignItems: 'center', justifyContent: 'center', backgroundColor: color.row },
  pressed: { opacity: 0.5 },
  icon: { width: 56, height: 56 },
  tick: { position: 'absolute', top: 0, right: 0, margin: 4, borderRadius: radius.card, backgroundColor: color.white },
  // The menu button lies over the row with the name, so that a press anywhere else opens the file.
  foot: { minHeight: 48, justifyContent: 'center', paddingLeft: 10, paddingRight: 40 },
  name: { fontSize: font.body, color: color.text },
  more: { position: 'absolute', right: 0, bottom: 4 },
});
