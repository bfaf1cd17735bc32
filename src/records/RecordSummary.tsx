/*
 * Picks one thumbnail out of a record's files and videos and sets it beside two texts, which are
 * cut off after two lines and one line.
 */
import { StyleSheet, View } from 'react-native';
import { color, font } from '#/core/tokens';
import type { BillFileRecord } from '#/services/bills';
import { AppText } from '#/widgets/AppText';
import { ThumbnailImage } from '#/widgets/media/ThumbnailImage';

interface Props {
  files?: readonly BillFileRecord[];
  videos?: readonly BillFileRecord[];
  /** Describes what was found. */
  text?: string;
  /** The place and the subject. */
  note?: string;
}

/** The body of a record's card: the first picture, and the texts beside it. */
export function RecordSummary({ files: [photo] = [], videos: [video] = [], text, note }: Props) {
  // A picture wins over a video. With no files and two videos the first video is taken; with
  // neither, this is undefined.
  const file = photo ?? video;
  // The url is handed over only when there is no objectId. The kind is videoFrame only if a video
  // stands in for a missing picture, so a record without media still asks for a picture.
  return (
    <View style={styles.content}>
      <ThumbnailImage
        objectId={file?.objectId}
        url={file?.objectId ? undefined : file?.url}
        kind={photo || !video ? 'picture' : 'videoFrame'}
        style={styles.picture}
      />
      <View style={styles.texts}>
        <AppText numberOfLines={2} style={styles.text}>
          {text}
        </AppText>
        <AppText numberOfLines={1} style={styles.note}>
          {note}
        </AppText>
      </View>
    </View>
  );
}

const styles = StyleSheet.create({
  content: { flexDirection: 'row', gap: 12 },
  picture: { borderRadius: 4 },
  texts: { flex: 1, justifyContent: 'space-between' },
  text: { color: color.text, fontSize: font.value },
  note: { color: color.hint, fontSize: font.note },
});
