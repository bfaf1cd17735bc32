/*
 * Shows each section as a card with a legend and its buildings, each floor in the colour of its
 * type of work. The rows are coloured before they are grouped, so the legend and the drawings read
 * the same colour from the floor itself. From a card the user goes on to the choice of a type of
 * work for that section, and from a building with a related device to its video page.
 */
import { Image, Pressable, ScrollView, StyleSheet, View } from 'react-native';
import { t } from '#/core/i18n';
import { type Id, sameId } from '#/core/ids';
import { type MaybeNavigator, storage } from '#/core/session';
import { AppTheme } from '#/core/theme';
import { color, font, size, space } from '#/core/tokens';
import { loadNow } from '#/records';
import { type MenuDataProps, useMenuData } from '#/records/menuLists/useMenuData';
import { getMaximumSegments } from '#/services/buildings';
import { type FloorProgressRow, getMonitorAddress, statisticGraphicProgressInspectionTypes } from '#/services/progress';
import { AppText } from '#/widgets/AppText';
import { loadIcon } from '#/widgets/icons/icons';
import { RecordList } from '#/widgets/lists/RecordList';
import { Toast } from '#/widgets/overlay/Toast';
import { type Building, groupStageSummaryBySegment, type Segment } from '../floors/groupFloors';
import {
  assignInspectionTypeColours,
  type ColouredFloor,
  colourFloors,
  type LegendEntry,
  legendOf,
} from '../floors/typeColours';
import { BuildingDrawing } from './BuildingDrawing';
import { BuildingCell, SegmentSection } from './SegmentSection';

/**
 * The drawing and the space passed with it must use the same height. If the highest building has
 * 12 floors above ground, one with 7 floors, 2 of them underground, gets (12 - 7 + 2) * 4 = 28, so
 * that space and drawing together put the ground at the same level.
 */
const FLOOR = 4;
/**
 * For floors without a type of work, which have no colour of their own.
 */
const untouched = '#D5DDE6';

/** The meaning of the colours. It scrolls if the window is too narrow. */
const Legend = ({ entries }: { entries: LegendEntry[] }) => (
  <ScrollView horizontal contentContainerStyle={styles.legend}>
    {entries.map((entry) => (
      <View key={entry.name} style={styles.entry}>
        <View style={[styles.dot, { backgroundColor: entry.color }]} />
        <AppText style={styles.entryName}>{entry.name}</AppText>
      </View>
    ))}
  </ScrollView>
);

/**
 * Finds the department of the building's section, asks for the address of its cameras and opens it
 * as a web page. Both requests run inside one loadNow call, the second only if the first has found
 * a department.
 */
async function showCameras(building: Building, navigation: MaybeNavigator) {
  const projectId = storage.loadProject();
  const found = await loadNow(async () => {
    const segment = (await getMaximumSegments(projectId)).find(({ id }) => sameId(id, building.segmentId));
    const deptId = segment?.deptId;
    // Without a department there is no request, and uri takes the same empty value as deptId.
    return { deptId, uri: deptId && (await getMonitorAddress(projectId, deptId, building.id)) };
  });
  // A missing department gets its own message. A missing result or address ends on the next line
  // without one.
  if (found && !found.deptId) Toast.info(t('获取标段信息失败'));
  if (!found?.uri) return;
  storage.pushNext(navigation, 'ThirdPage', {
    source: { uri: found.uri },
    navInfo: { needClose: false, titleBar: { title: t('视频监控') } },
  });
}

const MonitorButton = ({ building, navigation }: { building: Building; navigation: MaybeNavigator }) => (
  <Pressable
    role="button"
    aria-label={`${t('视频监控')} ${building.name}`}
    style={({ pressed }) => [styles.monitor, pressed && styles.pressed]}
    onPress={() => void showCameras(building, navigation)}
  >
    <Image source={loadIcon('icon_video')} style={styles.monitorIcon} tintColor={AppTheme.imageTintColor} />
  </Pressable>
);

/**
 * One floor with a related device is enough for the whole building.
 */
const hasCameras = ({ floors }: Building) => floors.some(({ isRelatedDevice }) => isRelatedDevice);

/** The progress of all floors of the project. */
export default function GraphicProgressStageSummary2View(props: MenuDataProps) {
  const { navigation } = props;
  // A reply that is undefined or has no data gives an empty list and not an error.
  const { list } = useMenuData<Segment<ColouredFloor>, { data?: FloorProgressRow[] } | undefined>(props, {
    convert: async ({ data = [] } = {}) => {
      // The types are loaded anew with each conversion, because the colour of a type depends on
      // its place in the whole list and not on the rows.
      const colours = assignInspectionTypeColours(await statisticGraphicProgressInspectionTypes());
      return groupStageSummaryBySegment(colourFloors(data, colours));
    },
  });
  // Only the section is known at this point. The stage page adds the type of work and hands the
  // title on to the report page.
  const fill = (segmentId: Id, name: string) =>
    storage.pushNext(navigation, 'GraphicProgressStagePage', {
      item: { segmentId },
      title: t('{{name}}进度填报', { name }),
    });
  return (
    <RecordList
      list={list}
      cardWidth={600}
      renderRow={({ item: segment }) => {
        // The legend covers the whole section, so a type that occurs in several buildings appears
        // once. Without a coloured floor there is no legend.
        const legend = legendOf(segment.children.flatMap(({ floors }) => floors));
        // As soon as one building has cameras, the others get an empty header of the same height
        // as the button. Otherwise their drawings would sit higher than the one with the button.
        const isWatched = segment.children.some(hasCameras);
        return (
          <SegmentSection
            segment={segment}
            onFill={() => fill(segment.id, segment.name)}
            header={legend.length > 0 && <Legend entries={legend} />}
          >
            {segment.children.map((building) => (
              <BuildingCell
                key={building.id}
                building={building}
                space={(segment.maxAbove - building.total + building.undergroundFloor) * FLOOR}
                header={
                  isWatched &&
                  (hasCameras(building) ? (
                    <MonitorButton building={building} navigation={navigation} />
                  ) : (
                    <View style={styles.noMonitor} />
                  ))
                }
              >
                <BuildingDrawing
                  floors={building.floors}
                  floorHeight={FLOOR}
                  colourOf={(floor: ColouredFloor) => floor.color?.color ?? untouched}
                />
              </BuildingCell>
            ))}
          </SegmentSection>
        );
      }}
    />
  );
}

const styles = StyleSheet.create({
  legend: { minHeight: 40, alignItems: 'center', paddingHorizontal: space.card },
  entry: { flexDirection: 'row', alignItems: 'center' },
  dot: { width: 10, height: 10, borderRadius: 5 },
  entryName: { marginLeft: 5, marginRight: 16, color: color.text, fontSize: font.note },
  monitor: { width: size.target, height: size.target, alignItems: 'center', justifyContent: 'center' },
  noMonitor: { height: size.target },
  monitorIcon: { width: 24, height: 24 },
  pressed: { opacity: 0.6 },
});
