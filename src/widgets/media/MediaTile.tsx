import { Image, Pressable, type StyleProp, StyleSheet, View, type ViewStyle } from 'react-native';
import { t } from '#/core/i18n';
import { color, font, size } from '#/core/tokens';
import { AppText } from '../AppText';
import { loadIcon } from '../icons/icons';
import { UploadProgressView } from '../progress/UploadProgressView';
import { PlayMark } from './PlayMark';
import { ThumbnailImage } from './ThumbnailImage';

const CROSS = 20;

interface Props {
  /** Address of the picture. Without it, the stored picture `objectId` is used. */
  url?: string;
  objectId?: string;
  /** The file's `randomKey`, by which its upload progress is found. */
  uploadKey?: string;
  video?: boolean;
  /** True if the upload has failed. A tap then retries it. */
  failed?: boolean;
  /** Accessible name for the tap on the picture. */
  label: string;
  deleteLabel: string;
  onPress?: () => void;
  onRetry?: () => void;
  onDelete?: () => void;
  style?: StyleProp<ViewStyle>;
}

/** A photo or video in a form field, with its upload progress and a button to remove it. */
export function MediaTile({ url, objectId, uploadKey, video, failed, style, ...rest }: Props) {
  const { label, deleteLabel, onPress, onRetry, onDelete } = rest;
  return (
    <View style={[styles.tile, style]}>
      <Pressable role="button" aria-label={failed ? t('重新上传') : label} onPress={failed ? onRetry : onPress}>
        <ThumbnailImage url={url} objectId={objectId} kind={video ? 'videoFrame' : 'picture'} style={styles.picture} />
        {video && !failed && <PlayMark />}
        {failed && (
          <View style={styles.failed}>
            <AppText style={styles.failedText}>{`${t('上传失败')}\n${t('点击重试')}`}</AppText>
          </View>
        )}
        {!!uploadKey && (
          <View style={styles.progress}>
            <UploadProgressView key={uploadKey} uploadKey={uploadKey} />
          </View>
        )}
      </Pressable>
      {onDelete && (
        <Pressable role="button" aria-label={deleteLabel} style={styles.cross} onPress={onDelete}>
          <Image source={loadIcon('icon_close_circle_white')} style={styles.crossPicture} />
        </Pressable>
      )}
    </View>
  );
}

const styles = StyleSheet.create({
  tile: { marginTop: 5, marginRight: 5 },
  picture: { width: size.photoTile, height: size.photoTile, backgroundColor: color.line },
  progress: { position: 'absolute', left: 0, right: 0, bottom: 0 },
  failed: {
    ...StyleSheet.absoluteFill,
    alignItems: 'center',
    justifyContent: 'center',
    backgroundColor: color.dialogLayer,
  },
  failedText: { color: color.white, fontSize: font.note, textAlign: 'center' },
  // Extends over the tile itself, because the neighbouring tile leaves no room for a thumb.
  cross: { position: 'absolute', top: -5, right: -5, width: size.target, height: size.target, alignItems: 'flex-end' },
  crossPicture: { width: CROSS, height: CROSS, borderRadius: CROSS / 2, backgroundColor: color.toast },
});
