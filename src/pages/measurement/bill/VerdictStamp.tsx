/*
 * Draws the verdict of a measurement as a tilted label with a border, in a small or a large size.
 */
import { StyleSheet, View } from 'react-native';
import { toMeasurementQualifiedName } from '#/core/constants';
import { t } from '#/core/i18n';
import { font, stateTag } from '#/core/tokens';
import { AppText } from '#/widgets/AppText';

/** The result of a measurement, drawn like a stamp on paper. */
export function VerdictStamp({ isOk, isLarge }: { isOk: boolean; isLarge?: boolean }) {
  // Only the text colour of the tag is taken. Border and words share it, like a single ink.
  const { text: ink } = isOk ? stateTag.done : stateTag.act;
  const verdict = t(toMeasurementQualifiedName(isOk));
  // The label gives screen readers the verdict for the image as a whole.
  return (
    <View role="img" aria-label={verdict} style={[styles.stamp, isLarge && styles.large, { borderColor: ink }]}>
      <AppText style={[styles.text, isLarge && styles.largeText, { color: ink }]}>{verdict}</AppText>
    </View>
  );
}

const styles = StyleSheet.create({
  stamp: { paddingHorizontal: 4, borderWidth: 1, borderRadius: 3, transform: [{ rotate: '-8deg' }] },
  large: { paddingHorizontal: 8, paddingVertical: 2, borderWidth: 2, borderRadius: 5 },
  text: { fontSize: font.tag, fontWeight: 'bold' },
  largeText: { fontSize: font.title },
});
