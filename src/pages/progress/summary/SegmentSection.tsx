/*
 * Lays out one section of the site as a heading row with a report button, an optional header and a
 * wrapping row of buildings. SegmentSection supplies the frame and BuildingCell one column within
 * it, while the caller passes the cells and the drawings as children. Neither component holds
 * state, and the counts come from the building that the caller grouped beforehand.
 */
import type { ReactNode } from 'react';
import { StyleSheet, View } from 'react-native';
import { t } from '#/core/i18n';
import { AppTheme } from '#/core/theme';
import { color, font, lineHeight, size, space } from '#/core/tokens';
import { CardAction } from '#/records';
import { AppText } from '#/widgets/AppText';
import { type Building, floorCounts, type Segment } from '../floors/groupFloors';

interface SectionProps {
  segment: Segment;
  /** Opens the page for reporting its floors. */
  onFill: () => void;
  /** Shown below the name. */
  header?: ReactNode;
  /** Its buildings. */
  children: ReactNode;
}

/** A section of the site with its buildings. */
export const SegmentSection = ({ segment, onFill, header, children }: SectionProps) => (
  <View style={styles.section}>
    <View style={styles.head}>
      <View style={[styles.mark, { backgroundColor: AppTheme.imageTintColor }]} />
      <AppText role="heading" aria-level={2} style={styles.name}>
        {segment.name}
      </AppText>
      <CardAction action={{ text: t('进度填报'), tone: 'main', onPress: onFill }} record={segment.name} />
    </View>
    {header}
    <View style={styles.buildings}>{children}</View>
  </View>
);

/**
 * The name gets its party mark once completed reaches total, for example at 12 of 12. The space
 * property is renamed to above when it is unpacked, because space is also the name of the imported
 * tokens.
 */
interface CellProps {
  building: Building;
  header?: ReactNode;
  /** The distance below the name, so that all buildings stand on the same level. */
  space: number;
  /** The drawing. */
  children: ReactNode;
}

/** A building with its name and how many floors it has. */
export const BuildingCell = ({ building, header, space: above, children }: CellProps) => (
  <View style={styles.cell}>
    {header}
    <AppText numberOfLines={2} style={styles.building}>
      {building.name}
      {building.total <= building.completed && ' 🎉'}
    </AppText>
    <View style={{ marginTop: above }}>{children}</View>
    <AppText style={styles.counts}>{floorCounts(building)}</AppText>
  </View>
);

/**
 * Three cells of 33.3% add up to 99.9%, so the third still fits in the row. The limit of 130 keeps
 * cells from growing on wide screens, where a fourth one fits from 520 on. Names reserve the
 * height of two lines, so a short name does not pull its drawing above those of its neighbours.
 */
const styles = StyleSheet.create({
  section: {
    backgroundColor: color.white,
    borderBottomWidth: StyleSheet.hairlineWidth,
    borderColor: color.lineDay,
    marginBottom: 10,
  },
  head: {
    minHeight: size.target,
    flexDirection: 'row',
    alignItems: 'center',
    gap: 8,
    paddingHorizontal: space.card,
    borderBottomWidth: StyleSheet.hairlineWidth,
    borderColor: color.lineDay,
  },
  mark: { width: 3, height: 14 },
  name: { flex: 1, color: color.text, fontSize: font.value, fontWeight: 'bold' },
  buildings: { flexDirection: 'row', flexWrap: 'wrap', paddingHorizontal: 4, paddingVertical: 8 },
  cell: { width: '33.3%', maxWidth: 130, alignItems: 'center', paddingVertical: 8 },
  building: {
    minHeight: 2 * lineHeight(font.body),
    paddingHorizontal: 4,
    color: color.text,
    fontSize: font.body,
    textAlign: 'center',
  },
  counts: { color: color.textSecond, fontSize: font.note },
});
