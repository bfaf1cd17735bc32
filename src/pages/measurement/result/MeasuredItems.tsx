/*
 * Lists measured items as rows with a name, a coloured verdict and an arrow. It keeps no state:
 * the records come from the caller, and a press passes the ids of the bill and the item on to the
 * page with the readings.
 */
import { Image, Pressable, StyleSheet, View } from 'react-native';
import { toMeasurementQualifiedName } from '#/core/constants';
import { t } from '#/core/i18n';
import type { Id } from '#/core/ids';
import { storage } from '#/core/session';
import { color, font, size, space } from '#/core/tokens';
import type { MeasurementItemRecord } from '#/services/measurement';
import { AppText } from '#/widgets/AppText';
import { loadIcon } from '#/widgets/icons/icons';
import { readingColour } from '../items/verdict';

interface Props {
  billId: Id;
  /**
   * A record without isOk is shown with the verdict null. The itemId is the key of its row, so it
   * may occur only once in the list.
   */
  records: readonly MeasurementItemRecord[];
  /**
   * Goes into the parameters of the opened page as it is, so it stays undefined if the caller
   * leaves it out, as the result page does.
   */
  isReview?: boolean;
}

/** The measured items with their results. A press opens the readings. */
export const MeasuredItems = ({ billId: id, records, isReview }: Props) => (
  <View style={styles.items}>
    {records.map(({ itemId, itemName, isOk = null }) => (
      <Pressable
        key={itemId}
        role="button"
        style={({ pressed }) => [styles.item, pressed && styles.pressed]}
        onPress={() => storage.pushNext(null, 'MeasurementRecordAddPage', { id, itemId, isReview })}
      >
        <AppText style={styles.name}>{itemName}</AppText>
        <AppText style={[styles.verdict, { color: readingColour(isOk) }]}>
          {t(toMeasurementQualifiedName(isOk))}
        </AppText>
        <Image source={loadIcon('icon_arrow_right_gray')} style={styles.arrow} />
      </Pressable>
    ))}
  </View>
);

/**
 * The name takes the free width, which pushes the verdict and the arrow to the right edge.
 */
const styles = StyleSheet.create({
  items: { marginBottom: 10, backgroundColor: color.row },
  item: {
    minHeight: size.target,
    flexDirection: 'row',
    alignItems: 'center',
    gap: 8,
    paddingHorizontal: space.row,
    borderBottomWidth: 1,
    borderColor: color.line,
  },
  pressed: { backgroundColor: color.line },
  name: { flex: 1, color: color.text, fontSize: font.value },
  verdict: { fontSize: font.body },
  arrow: { width: 16, height: 16 },
});
