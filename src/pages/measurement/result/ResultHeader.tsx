import { Image, StyleSheet, View } from 'react-native';
import { toMeasurementQualifiedName } from '#/core/constants';
import { t } from '#/core/i18n';
import { color, font, space } from '#/core/tokens';
import type { Verdict } from '#/services/measurement';
import { AppText } from '#/widgets/AppText';
import { loadIcon } from '#/widgets/icons';

/** The verdict on everything that was measured. */
export const ResultHeader = ({ isOk }: { isOk: Verdict }) => (
  <View style={styles.band}>
    <AppText style={styles.title}>{t('实测结果')}</AppText>
    {isOk !== null && (
      <Image
        source={loadIcon(isOk ? 'icon_measurement_qualified' : 'icon_measurement_unqualified')}
        aria-label={t(toMeasurementQualifiedName(isOk))}
        style={styles.stamp}
        resizeMode="contain"
      />
    )}
  </View>
);

const styles = StyleSheet.create({
  band: {
    minHeight: 90,
    flexDirection: 'row',
    alignItems: 'center',
    justifyContent: 'space-between',
    marginBottom: 10,
    paddingHorizontal: space.row,
    backgroundColor: color.white,
  },
  title: { color: color.text, fontSize: font.title },
  stamp: { width: 80, height: 80 },
});
