import { Fragment } from 'react';
import { StyleSheet, View } from 'react-native';
import { toMeasurementQualifiedName } from '#/core/constants';
import { t } from '#/core/i18n';
import { color, font } from '#/core/tokens';
import type { CheckPoint, MeasureArea } from '#/services/measurement';
import { AppText } from '#/widgets/AppText';
import { isMissing } from '../judging';
import { verdictColours } from './verdict';

/** The readings of a point. Two readings are shown as a size: "20 x 30". */
function Point({ measureValues = [], isOk, isBurstPoint }: CheckPoint) {
  const isPair = measureValues.length === 2;
  const colours = verdictColours(isOk, isBurstPoint);
  return measureValues.map(({ index, value }, place) => (
    <Fragment key={index}>
      {isPair && place === 1 && <AppText style={styles.times}>x</AppText>}
      <AppText
        aria-label={`${value ?? ''} ${t(toMeasurementQualifiedName(isOk))}`}
        style={[styles.value, { color: colours.text, backgroundColor: colours.ground }]}
      >
        {isMissing(value) ? '--' : value}
      </AppText>
    </Fragment>
  ));
}

interface Props {
  area: MeasureArea;
  /** The number of points in a group. There is a gap between two groups. */
  groupSize: number;
}

/** The readings of an area. Their colours show which have passed. */
export function Readings({ area, groupSize }: Props) {
  const { measureValues, isOk, areaRecords = [] } = area;
  // In older bills, an area has readings but no points.
  const points = measureValues ? [{ measureValues, isOk }] : areaRecords;
  return (
    <View style={styles.points}>
      {points.map((point, index) => (
        // biome-ignore lint/suspicious/noArrayIndexKey: points are identified by their position
        <Fragment key={index}>
          <Point {...point} />
          {groupSize > 1 && (index + 1) % groupSize === 0 && index + 1 < points.length && <View style={styles.gap} />}
        </Fragment>
      ))}
    </View>
  );
}

const styles = StyleSheet.create({
  points: { flex: 1, flexDirection: 'row', flexWrap: 'wrap', alignItems: 'center', gap: 6 },
  value: {
    minWidth: 36,
    paddingHorizontal: 8,
    paddingVertical: 4,
    borderRadius: 4,
    overflow: 'hidden',
    fontSize: font.value,
    textAlign: 'center',
  },
  times: { color: color.hint, fontSize: font.body },
  gap: { width: '100%', height: 4 },
});
