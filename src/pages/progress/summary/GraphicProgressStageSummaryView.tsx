/*
 * Shows how far each building has come for the one type of work chosen in the filter. The rows are
 * grouped into sections, and each building is drawn in two colours, finished and open, with its
 * finished floors counted beside it. The floor height is worked out once per section and used for
 * the drawing, the label and the space, which must agree for the buildings to stand on one level.
 * Filling in goes straight to the report page, since the type is already known.
 */
import { StyleSheet, View } from 'react-native';
import { t } from '#/core/i18n';
import type { Id } from '#/core/ids';
import { storage } from '#/core/session';
import { AppTheme } from '#/core/theme';
import { font, lineHeight } from '#/core/tokens';
import { type MenuDataProps, useMenuData } from '#/records/menuLists/useMenuData';
import type { FloorProgressRow } from '#/services/progress';
import { AppText } from '#/widgets/AppText';
import { RecordList } from '#/widgets/lists/RecordList';
import { NoDataView } from '#/widgets/NoDataView';
import { type Building, groupStageSummaryBySegment, isFinished, type Segment } from '../floors/groupFloors';
import { BuildingDrawing, levelOf } from './BuildingDrawing';
import { BuildingCell, SegmentSection } from './SegmentSection';

const FLOOR = 2.25;
/** In a section with higher buildings, all of them are drawn lower, so that they can be compared. */
const HIGHEST = 32;
/**
 * The colour of floors that are not finished.
 */
const open = '#D5DDE6';

/** A building, with the number of finished floors beside it. */
function BuildingIcon({ building, floorHeight }: { building: Building; floorHeight: number }) {
  const above = building.total - building.undergroundFloor;
  // The label counts finished floors and does not say which ones they are. With floors 1 and 3
  // finished it reads 2F and sits at the top of the second floor. For 4 of 10 floors at height
  // 2.25, levelOf gives 7 + 6 * 2.25 = 20.5, and half a line less centres the text there.
  const done = building.completed - building.undergroundCompleted;
  const tint = { color: AppTheme.imageTintColor };
  return (
    <View>
      <BuildingDrawing
        floors={building.floors}
        floorHeight={floorHeight}
        colourOf={(floor) => (isFinished(floor) ? AppTheme.imageTintColor : open)}
      />
      {done > 0 && (
        <AppText style={[styles.level, tint, { top: levelOf(above, done, floorHeight) - lineHeight(font.note) / 2 }]}>
          {`${done}F`}
        </AppText>
      )}
      {building.undergroundCompleted > 0 && (
        <AppText style={[styles.level, styles.cellar, tint]}>{`-${building.undergroundCompleted}F`}</AppText>
      )}
    </View>
  );
}

/** The progress of all buildings for one type of work. */
export default function GraphicProgressStageSummaryView(props: MenuDataProps) {
  const { list, filter } = useMenuData<Segment, FloorProgressRow[] | undefined>(props, {
    needs: ['inspectionTypeId'],
    without: ['inspectionTypeName'],
    // A reply without rows gives no sections.
    convert: (rows = []) => groupStageSummaryBySegment(rows),
  });
  // Both values are lists, as the report page expects them in its route, so they are passed on
  // unchanged.
  const { inspectionTypeId, inspectionTypeName } = filter as { inspectionTypeId?: Id[]; inspectionTypeName?: string[] };
  const fill = ({ id, name }: Segment) =>
    storage.pushNext(props.navigation, 'GraphicProgressReportPage', {
      item: { segmentId: id, inspectionTypeId, inspectionTypeName },
      title: t('{{name}}进度填报', { name }),
    });
  return (
    <RecordList
      list={list}
      cardWidth={600}
      empty={inspectionTypeId ? undefined : <NoDataView text={t('请选择检查阶段')} />}
      renderRow={({ item }) => {
        // Up to 32 floors keep the full 2.25. With 48 floors the factor is 32 / 48, which gives
        // 1.5, so the floors again take up 72 in all. Underground floors count in maxFloor, and a
        // maxFloor of 0 would still end at the full height because of the minimum.
        const floorHeight = FLOOR * Math.min(1, HIGHEST / item.maxFloor);
        return (
          <SegmentSection segment={item} onFill={() => fill(item)}>
            {item.children.map((building) => (
              <BuildingCell
                key={building.id}
                building={building}
                space={(item.maxAbove - building.total + building.undergroundFloor) * floorHeight}
              >
                <BuildingIcon building={building} floorHeight={floorHeight} />
              </BuildingCell>
            ))}
          </SegmentSection>
        );
      }}
    />
  );
}

/**
 * The labels are positioned absolutely with their right edge at the left edge of the drawing, so
 * they take no room and do not shift the building.
 */
const styles = StyleSheet.create({
  level: { position: 'absolute', right: '100%', fontSize: font.note, fontWeight: 'bold' },
  cellar: { bottom: 0 },
});
