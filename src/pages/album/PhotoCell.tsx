/*
 * Draws one square photo of an album, either as a plain button or as a checkbox with a mark. The
 * thumbnail's address comes asynchronously from `source`, and until it arrives, or if it fails,
 * the cell shows its grey background. A press hands the photo back to the parent, which owns the
 * selection and returns it through `selected`.
 */
import { useEffect, useState } from 'react';
import { Image, Pressable, StyleSheet, View } from 'react-native';
import { formatDate } from '#/core/date';
import { t } from '#/core/i18n';
import { logError } from '#/core/log';
import { color } from '#/core/tokens';
import { loadIcon } from '#/widgets/icons/icons';
import type { AlbumPhoto } from './photos';
import type { PhotoSource } from './source';

interface Props<Photo extends AlbumPhoto> {
  photo: Photo;
  source: PhotoSource<Photo>;
  side: number;
  /** Whether the photo is selected. Undefined if photos can't be selected. */
  selected?: boolean;
  onPress: (photo: Photo) => void;
}

export function PhotoCell<Photo extends AlbumPhoto>({ photo, source, side, selected, onPress }: Props<Photo>) {
  const [uri, setUri] = useState<string>();
  useEffect(() => {
    // Keeps an address that arrives late from being set after the cell has gone or has been given
    // another photo.
    let shown = true;
    source.thumbnail(photo).then(
      (address) => shown && setUri(address),
      (error) => logError('a photo of the album', error),
    );
    return () => {
      shown = false;
    };
  }, [source, photo]);
  // Without a time, or with a time of 0, the label is just the word for a photo and has no date.
  const label = photo.time ? `${t('照片')} ${formatDate(photo.time, 'yyyy-MM-dd hh:mm')}` : t('照片');
  // False and undefined differ here: false draws an empty checkbox, undefined draws no mark and
  // makes the cell a button.
  const isChoice = selected !== undefined;
  return (
    <Pressable
      role={isChoice ? 'checkbox' : 'button'}
      aria-label={label}
      aria-checked={isChoice ? selected : undefined}
      style={{ width: side, height: side, padding: 2 }}
      onPress={() => onPress(photo)}
    >
      <Image source={uri ? { uri } : undefined} style={styles.picture} resizeMethod="resize" />
      {selected && <View style={styles.veil} />}
      {isChoice && (
        <Image
          source={loadIcon(selected ? 'icon5_item_selected' : 'icon5_item_unselected')}
          style={[styles.mark, !selected && styles.open]}
        />
      )}
    </Pressable>
  );
}

const styles = StyleSheet.create({
  picture: { flex: 1, backgroundColor: color.lineDay },
  veil: { ...StyleSheet.absoluteFill, margin: 2, backgroundColor: 'rgba(255, 255, 255, 0.4)' },
  mark: { position: 'absolute', right: 6, top: 6, width: 26, height: 26, borderRadius: 13 },
  // Visible on both dark and bright photos.
  open: { backgroundColor: 'rgba(255, 255, 255, 0.7)' },
});
