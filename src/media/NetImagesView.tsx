import { type StyleProp, StyleSheet, View, type ViewStyle } from 'react-native';
import { NetImageView } from './NetImageView';
import { previewImages, type StoredMedia } from './previewImages';

type TileProps = Parameters<typeof NetImageView>[0];

interface Props extends Omit<TileProps, 'file' | 'onPress'> {
  files?: readonly StoredMedia[];
  /** Called on a tap, before the file is shown full screen. */
  onPress?: (files: readonly StoredMedia[], index: number) => void;
  style?: StyleProp<ViewStyle>;
}

/** Stored photos and videos in rows. A tap shows them full screen. */
export const NetImagesView = ({ files = [], onPress, style, ...tile }: Props) => (
  <View style={[styles.grid, style]}>
    {files.map((file, index) => (
      <NetImageView
        // biome-ignore lint/suspicious/noArrayIndexKey: a list may contain the same file twice
        key={`${index} ${file.objectId ?? file.id ?? file.url}`}
        file={file}
        {...tile}
        onPress={() => {
          onPress?.(files, index);
          void previewImages(files, index);
        }}
      />
    ))}
  </View>
);

interface SimpleProps extends Pick<Props, 'files' | 'onPress' | 'style'> {
  videos?: readonly StoredMedia[];
  /** Shows a single photo larger. */
  allowSingle?: boolean;
}

/** The photos and videos of a detail page. */
export function SimpleNetImagesView({ files = [], videos = [], allowSingle = true, ...rest }: SimpleProps) {
  const single = allowSingle && files.length === 1 && videos.length === 0 && files[0]?.type !== 'video';
  const all = [...files, ...videos.map((video) => ({ ...video, type: 'video' }))];
  return (
    <NetImagesView
      {...rest}
      files={all}
      resizeMode="cover"
      imageStyle={single ? styles.single : styles.small}
      containerStyle={!single && styles.frame}
    />
  );
}

const styles = StyleSheet.create({
  grid: { flexDirection: 'row', flexWrap: 'wrap', justifyContent: 'flex-start' },
  single: { width: 174, height: 232 },
  small: { width: 78, height: 78 },
  frame: { width: 88, height: 88, marginBottom: 6 },
});
