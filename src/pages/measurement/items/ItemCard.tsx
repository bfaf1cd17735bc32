/*
 * Shows one measured item as a card, from its name and verdict down to its readings, photos and an
 * optional button. The verdict is taken from the record and not judged here. The card derives
 * whether anything was measured and how many points form a group, then leaves drawing the readings
 * of each area to Readings. Sections without data are left out, so an item that hasn't been
 * measured shrinks to its header, any design value and the button.
 */
import { Image, Pressable, StyleSheet, View } from 'react-native';
import { tagOf, toMeasurementQualifiedName } from '#/core/constants';
import { t } from '#/core/i18n';
import { storage } from '#/core/session';
import { AppTheme } from '#/core/theme';
import { color, font, radius, size, space, stateTag } from '#/core/tokens';
import { SimpleNetImagesView } from '#/media/NetImagesView';
import { StateTag } from '#/records';
import type { MeasurementItemRecord } from '#/services/measurement';
import { AppText } from '#/widgets/AppText';
import { loadIcon } from '#/widgets/icons/icons';
import { TouchTarget } from '#/widgets/TouchTarget';
import { areaName } from '../bill/texts';
import { isMissing } from '../judging';
import { Readings } from './Readings';

interface Props {
  record: MeasurementItemRecord;
  /** There are unsaved readings on this device. */
  isUnsaved?: boolean;
  /** Opens the page for measuring the item. */
  onMeasure?: () => void;
}

/**
 * Only the itemId is passed on, not the record with its readings.
 */
const openStandard = (item: MeasurementItemRecord) =>
  storage.pushNext(null, 'MeasurementItemDetailPage', { item: { itemId: item.itemId } });

/** An item of a bill with its readings, and a button to measure it. */
export function ItemCard({ record, isUnsaved, onMeasure }: Props) {
  // The empty defaults let the code below use length and map when a record has no readings or
  // photos.
  const {
    itemName,
    isOk,
    standard,
    checkPointCount,
    groupNum,
    measurementRecords = [],
    files = [],
    designValues,
  } = record;
  // Photos alone count as a measurement. An item with two photos and no readings gets a tag, and
  // its button offers to measure again.
  const isMeasured = measurementRecords.length > 0 || files.length > 0;
  // 10 points in 2 groups give a size of 5, so Readings puts a gap after the fifth point. A
  // missing or zero groupNum gives 0, which avoids dividing by zero and means no gaps, since
  // Readings needs a size above 1.
  const groupSize = groupNum ? (checkPointCount ?? 0) / groupNum : 0;
  const unit = standard?.unit;
  // Only the first design value is shown. With the unit missing, trim removes the space left
  // behind it: "300 " becomes "300".
  const design = designValues?.[0]?.value;
  // Serves as the text of the tag and as the key for its colours, with the draft colours as the
  // fallback. The tag appears if something was measured or isOk is a boolean, so an item with
  // readings but no verdict still has one.
  const verdict = toMeasurementQualifiedName(isOk);
  // The photos are passed as copies with an undefined url, which leaves the files of the record
  // unchanged. The button's label for screen readers adds the item's name, because a list of cards
  // repeats the same button text, and omits the plus sign.
  return (
    <View style={styles.card}>
      <View style={styles.header}>
        <AppText numberOfLines={1} style={styles.name}>
          {itemName}
        </AppText>
        <TouchTarget
          reach={13}
          role="button"
          aria-label={`${t('标准说明')} ${itemName}`}
          onPress={() => openStandard(record)}
        >
          <Image source={loadIcon('icon_benchmark')} style={styles.icon} tintColor={AppTheme.imageTintColor} />
        </TouchTarget>
        <View style={styles.fill} />
        {(isMeasured || typeof isOk === 'boolean') && (
          <StateTag text={t(verdict)} colours={tagOf(verdict) ?? stateTag.draft} />
        )}
      </View>
      {!isMissing(design) && (
        <View style={styles.area}>
          <AppText style={[styles.label, styles.labelText]}>{t('设计值')}</AppText>
          <AppText style={styles.design}>{`${design} ${unit ?? ''}`.trim()}</AppText>
        </View>
      )}
      {measurementRecords.map((area, index) => (
        // biome-ignore lint/suspicious/noArrayIndexKey: areas are identified by their number
        <View key={index} style={styles.area}>
          <View style={styles.label}>
            <AppText style={styles.labelText}>{areaName(index)}</AppText>
            {!!unit && <AppText style={styles.unit}>{`(${unit})`}</AppText>}
          </View>
          <Readings area={area} groupSize={groupSize} />
        </View>
      ))}
      {files.length > 0 && (
        <View style={styles.area}>
          <AppText style={[styles.label, styles.labelText]}>{t('现场照片')}</AppText>
          <SimpleNetImagesView files={files.map((file) => ({ ...file, url: undefined }))} allowSingle={false} />
        </View>
      )}
      {isUnsaved && <AppText style={styles.unsaved}>{t('有未保存的测量数据')}</AppText>}
      {onMeasure && (
        <Pressable
          role="button"
          aria-label={`${isMeasured ? t('重新测量') : t('添加测量记录')} ${itemName}`}
          style={({ pressed }) => [styles.measure, { borderColor: AppTheme.primaryColor }, pressed && styles.pressed]}
          onPress={onMeasure}
        >
          <AppText style={[styles.link, { color: AppTheme.primaryColor }]}>
            {isMeasured ? t('重新测量') : `+ ${t('添加测量记录')}`}
          </AppText>
        </Pressable>
      )}
    </View>
  );
}

/**
 * The fixed width of "label" aligns the values of all rows in one column. "name" may shrink, so a
 * long name is cut off instead of pushing the icon and the tag out of the card.
 */
const styles = StyleSheet.create({
  link: { fontSize: font.value },
  card: {
    marginHorizontal: space.card,
    marginBottom: 10,
    padding: space.card,
    borderWidth: 1,
    borderColor: color.lineDay,
    borderRadius: radius.card,
    backgroundColor: color.white,
  },
  header: { minHeight: 32, flexDirection: 'row', alignItems: 'center', gap: 8 },
  name: { flexShrink: 1, color: color.text, fontSize: font.title, fontWeight: 'bold' },
  icon: { width: size.iconSmall, height: size.iconSmall },
  fill: { flex: 1 },
  area: { flexDirection: 'row', alignItems: 'center', gap: 8, paddingVertical: 6 },
  label: { width: 68 },
  labelText: { color: color.textSecond, fontSize: font.body },
  design: { color: color.text, fontSize: font.value },
  unit: { color: color.hint, fontSize: font.note },
  unsaved: { marginTop: 6, color: stateTag.waiting.text, fontSize: font.body },
  measure: {
    minHeight: size.target,
    alignItems: 'center',
    justifyContent: 'center',
    marginTop: 8,
    borderWidth: 1,
    borderRadius: radius.card,
  },
  pressed: { backgroundColor: color.line },
});
