/*
 * Renders one progress record as a narrow, centred column: state, thumbnails, a line with place
 * and description, then the times. It loads nothing and keeps no state, so what appears depends on
 * the record passed in alone. The number of files picks the photo layout, and the styles at the
 * end carry the arithmetic for it.
 */
import { StyleSheet, View } from 'react-native';
import { formatUnixtimestamp, toQcStateShow, toQcStateShowColor } from '#/core/constants';
import { formatDate } from '#/core/date';
import { t } from '#/core/i18n';
import { color, font } from '#/core/tokens';
import type { GraphicProgressRecord } from '#/services/progress';
import { AppText } from '#/widgets/AppText';
import { ThumbnailImage } from '#/widgets/media/ThumbnailImage';

interface Props {
  dataInfo: GraphicProgressRecord & { fillingTime?: number };
}

/** The last report on a floor, in a dialog. */
export function GraphicProgressSummaryDetailView({ dataInfo }: Props) {
  // The default covers a record without files, so the length checks below work on an empty list.
  // The fields that are not named here end up in times, from which the dates are read.
  const { state, files = [], buildingName, floorName, inspectionTypeName, description, ...times } = dataInfo;
  // A lone photo is drawn at 101 instead of 68 and without a margin.
  const isSingle = files.length === 1;
  return (
    <View style={styles.column}>
      <AppText style={[styles.state, { color: toQcStateShowColor(state) }]}>{t(toQcStateShow(state))}</AppText>
      {files.length > 0 && (
        <View style={[styles.photos, files.length === 4 && styles.four]}>
          {files.map(({ objectId }, index) => (
            <ThumbnailImage
              // biome-ignore lint/suspicious/noArrayIndexKey: the same photo can appear twice
              key={index}
              objectId={objectId}
              resizeMode="cover"
              style={isSingle ? styles.single : styles.photo}
            />
          ))}
        </View>
      )}
      <AppText numberOfLines={2} style={styles.text}>
        {[buildingName, floorName, inspectionTypeName, description || t('完成')].join('')}
      </AppText>
      {!!times.finishDate && (
        <AppText style={styles.time}>{`${t('完成时间:')}${formatDate(times.finishDate, 'yyyy-MM-dd')}`}</AppText>
      )}
      <AppText style={styles.time}>{formatUnixtimestamp(times.fillingTime ?? times.createTime)}</AppText>
    </View>
  );
}

/**
 * Each photo takes 68 + 2 × 5 = 78, so the maximum of 234 fits three in a row. With four photos
 * the width of 156 fits two, which gives two rows of two instead of three and one. A new photo
 * size or margin needs both widths changed.
 */
const styles = StyleSheet.create({
  column: { width: 252, alignItems: 'center', gap: 10, paddingVertical: 10 },
  state: { fontSize: font.dialogButton },
  photos: { maxWidth: 234, flexDirection: 'row', flexWrap: 'wrap', justifyContent: 'center' },
  four: { width: 156 },
  photo: { width: 68, height: 68, margin: 5 },
  single: { width: 101, height: 101 },
  text: { paddingHorizontal: 12, color: color.text, fontSize: font.body, textAlign: 'center' },
  time: { color: color.textSecond, fontSize: font.note },
});
