/*
 * Draws a band with a title and the bill's place on the left and the stamp of the verdict on the
 * right. The verdict comes from the caller and isn't derived from the bill here.
 */
import { StyleSheet, View } from 'react-native';
import { t } from '#/core/i18n';
import { color, font, space } from '#/core/tokens';
import type { MeasurementInfo, Verdict } from '#/services/measurement';
import { AppText } from '#/widgets/AppText';
import { placeOf } from '../bill/texts';
import { VerdictStamp } from '../bill/VerdictStamp';

/** The result of the whole measurement, with its place. */
export const ResultHeader = ({ isOk, bill }: { isOk: Verdict; bill: MeasurementInfo }) => (
  <View style={styles.band}>
    <View style={styles.texts}>
      <AppText style={styles.title}>{t('实测结果')}</AppText>
      <AppText style={styles.place}>{placeOf(bill)}</AppText>
    </View>
    {isOk !== null && <VerdictStamp isOk={isOk} isLarge />}
  </View>
);

/**
 * The minimum height keeps the band from shrinking to its texts when the verdict is null and no
 * stamp is drawn.
 */
const styles = StyleSheet.create({
  band: {
    minHeight: 90,
    flexDirection: 'row',
    alignItems: 'center',
    justifyContent: 'space-between',
    paddingHorizontal: space.row,
    backgroundColor: color.white,
  },
  texts: { flex: 1, gap: 4 },
  place: { color: color.textSecond, fontSize: font.body },
  title: { color: color.text, fontSize: font.title },
});
