import { StyleSheet, View } from 'react-native';
import { formatUnixtimestampYMDHM, tagOf } from '#/core/constants';
import type { Time } from '#/core/date';
import { t } from '#/core/i18n';
import { color, font, lineHeight, space, stateTag } from '#/core/tokens';
import { NetImageView } from '#/media/NetImageView';
import { previewImages, type StoredMedia } from '#/media/previewImages';
import { AppText } from '#/widgets/AppText';
import { StateTag } from './RecordCard';

/** The record itself, or a reply to it. */
export interface HeadEntry {
  /** Whose step it was. The record itself has no title. */
  title?: string;
  /** The state of the record, shown as on its card. */
  state?: string;
  stateMeaning?: string;
  text?: string;
  files?: readonly StoredMedia[];
  videos?: readonly StoredMedia[];
  place?: string;
  deadline?: Time;
  isOverdue?: boolean;
}

/** Formats a deadline. A deadline that was chosen as a date is shown without 00:00. */
export const deadlineText = (deadline: Time): string => formatUnixtimestampYMDHM(deadline).replace(/ 00:00$/, '');

function Pictures({ files = [], videos = [] }: Pick<HeadEntry, 'files' | 'videos'>) {
  const all = [...files, ...videos.map((video) => ({ ...video, type: 'video' }))];
  const [first] = all;
  if (!first) return null;
  return (
    <View>
      <NetImageView
        // The URL in a record may have expired.
        file={{ ...first, url: undefined }}
        resizeMode="cover"
        imageStyle={styles.picture}
        onPress={() => void previewImages(all, 0)}
      />
      {all.length > 1 && <AppText style={styles.count}>{t('共{{count}}张', { count: all.length })}</AppText>}
    </View>
  );
}

/** The top of a page shows what the user acts on: picture, text, place and deadline. */
export const RecordHead = ({ entries }: { entries: readonly HeadEntry[] }) => (
  <View role="group" aria-label={t('处理内容')} style={styles.head}>
    {entries.map(({ title, state, stateMeaning = state, text, place, deadline, isOverdue, ...media }, index) => (
      // biome-ignore lint/suspicious/noArrayIndexKey: the entries have no state
      <View key={index} style={[styles.entry, index > 0 && styles.further]}>
        <Pictures {...media} />
        <View style={styles.texts}>
          {!!state && (
            <View style={styles.state}>
              <StateTag text={state} colours={tagOf(String(stateMeaning)) ?? stateTag.draft} />
            </View>
          )}
          {!!title && <AppText style={styles.line}>{title}</AppText>}
          {!!text && <AppText style={styles.text}>{text}</AppText>}
          {!!place && <AppText style={styles.line}>{place}</AppText>}
          {!!deadline && (
            <AppText style={[styles.line, isOverdue && styles.overdue]}>
              {`${t('整改期限')} ${deadlineText(deadline)}${isOverdue ? ` ${t('已超期')}` : ''}`}
            </AppText>
          )}
        </View>
      </View>
    ))}
  </View>
);

const PICTURE = 88;

const styles = StyleSheet.create({
  head: { marginBottom: 10, paddingHorizontal: space.row, backgroundColor: color.row },
  entry: { flexDirection: 'row', gap: 12, paddingVertical: 12 },
  further: { borderTopWidth: 1, borderColor: color.lineDay },
  picture: { width: PICTURE, height: PICTURE, borderRadius: 4 },
  count: {
    position: 'absolute',
    right: 4,
    bottom: 4,
    paddingHorizontal: 6,
    borderRadius: 4,
    overflow: 'hidden',
    color: color.white,
    backgroundColor: color.toast,
    fontSize: font.note,
    pointerEvents: 'none',
  },
  texts: { flex: 1, gap: 4 },
  state: { flexDirection: 'row' },
  text: { color: color.text, fontSize: font.value, lineHeight: lineHeight(font.value), fontWeight: 'bold' },
  line: { color: color.textSecond, fontSize: font.body, lineHeight: lineHeight(font.body) },
  overdue: { color: color.errorText, fontWeight: 'bold' },
});
