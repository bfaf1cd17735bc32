import { StyleSheet, View } from 'react-native';
import { t } from '#/core/i18n';
import { color } from '#/core/tokens';
import { InfoRows } from '#/records';
import type { FixedPoint } from '#/services/fixedPoints';

/** The type of points at which parked electric bicycles are counted. */
export const BICYCLES = '电动车巡视';

/** The rows that describe a point. */
export const pointRows = ({ name, pointTypeName, segmentName, treePathName }: FixedPoint) => [
  { leftTitle: t('巡视点名称:'), content: name },
  { leftTitle: t('点位类型:'), content: pointTypeName },
  { leftTitle: t('标段:'), content: segmentName },
  { leftTitle: t('区域/位置:'), content: treePathName },
];

export const PointRows = ({ point }: { point: FixedPoint }) => (
  <View style={styles.rows}>
    <InfoRows rows={pointRows(point)} />
  </View>
);

const styles = StyleSheet.create({ rows: { paddingVertical: 8, backgroundColor: color.row } });
