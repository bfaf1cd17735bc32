/*
 * Lets the user pick a floor in two columns. The left one holds the chosen building as state, and
 * the right one draws that building's floors and passes a press on to the caller together with the
 * building and its position. The floors are keyed by building, so a change of building mounts them
 * anew, which finds the next open floor again and scrolls to it.
 */
import { type ReactNode, useRef, useState } from 'react';
import { Pressable, ScrollView, StyleSheet, View } from 'react-native';
import { t } from '#/core/i18n';
import { AppTheme } from '#/core/theme';
import { color, font, inColumn, radius, size, space } from '#/core/tokens';
import type { FloorProgressRow } from '#/services/progress';
import { AppText } from '#/widgets/AppText';
import { NoDataView } from '#/widgets/NoDataView';
import { type Building, isFinished } from './groupFloors';

/** Points above the next floor that stay visible. */
const ABOVE = 250;

interface ColumnProps {
  title: string;
  children: ReactNode;
}

const Column = ({ title, children }: ColumnProps) => (
  <>
    <AppText role="heading" aria-level={2} style={styles.title}>
      {title}
    </AppText>
    {children}
  </>
);

type Press = (floor: FloorProgressRow) => void;

/**
 * Decides the look of a floor, whether it can be pressed and whether it can be the next one, so
 * that these agree. A locked floor counts like a finished one.
 */
const isBlocked = (floor: FloorProgressRow) => isFinished(floor) || !!floor.lock;

/** The floors of a building from the top down. Finished ones cannot be selected. */
function Floors({ building: { floors }, onPress }: { building: Building; onPress: Press }) {
  // The list runs from the top down, so the last open floor is the lowest one. If 5F and 4F are
  // open and 3F to 1F are finished, 4F is next. It is chosen once per mount, so later changes to
  // the floors of the same building do not move the target. If every floor is blocked, there is
  // none.
  const list = useRef<ScrollView>(null);
  // A building grows from the bottom, so the next floor may be out of sight.
  const [next] = useState(() => floors.findLast((floor) => !isBlocked(floor))?.floorId);
  // Only the next floor gets a layout handler, because its position is unknown until it is laid
  // out. At 900 points from the top, it makes the list scroll to 650.
  return (
    <ScrollView ref={list} contentContainerStyle={styles.grid}>
      {floors.map((floor) => {
        const blocked = isBlocked(floor);
        return (
          <Pressable
            key={floor.floorId}
            role="button"
            disabled={blocked}
            style={({ pressed }) => [
              styles.floor,
              { backgroundColor: blocked ? color.lineIndented : AppTheme.primaryColor10 },
              pressed && styles.pressed,
            ]}
            onLayout={
              floor.floorId === next
                ? ({ nativeEvent }) => list.current?.scrollTo({ y: nativeEvent.layout.y - ABOVE, animated: false })
                : undefined
            }
            onPress={() => onPress(floor)}
          >
            <AppText style={[styles.text, { color: blocked ? color.hint : AppTheme.primaryColor }]}>
              {floor.floorName}
            </AppText>
          </Pressable>
        );
      })}
    </ScrollView>
  );
}

interface Props {
  buildings: readonly Building[];
  /** The building that is open at first. */
  selectedIndex?: number;
  /**
   * The index is the position of the building that is shown, which can differ from
   * `selectedIndex`.
   */
  onPress: (floor: FloorProgressRow, building: Building, index: number) => void;
}

/** The buildings on the left, and the floors of the chosen one on the right. */
export function FloorColumns({ buildings, selectedIndex = 0, onPress }: Props) {
  // `selectedIndex` sets only the first choice; a later change of the prop does not move it.
  const [index, setIndex] = useState(selectedIndex);
  // The list can be shorter than the index expects. With index 4 and three buildings, the first
  // one is shown, while the state keeps 4. An empty list leaves no building at all, which leads to
  // the notice below.
  const place = buildings[index] ? index : 0;
  const building = buildings[place];
  if (!building) return <NoDataView text={t('暂无数据')} />;
  return (
    <View style={styles.columns}>
      <View style={styles.buildings}>
        <Column title={t('选择楼栋')}>
          <ScrollView role="radiogroup">
            {buildings.map(({ id, name }, at) => {
              // Compares with the corrected place, so that the building whose floors are shown is
              // also the one marked.
              const isChosen = at === place;
              return (
                <Pressable
                  key={id}
                  role="radio"
                  aria-checked={isChosen}
                  style={[styles.building, isChosen && styles.chosen]}
                  onPress={() => setIndex(at)}
                >
                  <AppText style={[styles.text, isChosen && { color: AppTheme.primaryColor, fontWeight: 'bold' }]}>
                    {name}
                  </AppText>
                </Pressable>
              );
            })}
          </ScrollView>
        </Column>
      </View>
      <View style={styles.floors}>
        <Column title={t('选择楼层')}>
          <Floors key={building.id} building={building} onPress={(floor) => onPress(floor, building, place)} />
        </Column>
      </View>
    </View>
  );
}

const styles = StyleSheet.create({
  columns: { ...inColumn.reading, flex: 1, flexDirection: 'row', backgroundColor: color.white },
  buildings: { width: '33%', maxWidth: 220, borderRightWidth: 1, borderColor: color.line },
  floors: { flex: 1 },
  title: { padding: space.card, color: color.textSecond, fontSize: font.body },
  building: { minHeight: size.choiceRow, justifyContent: 'center', paddingHorizontal: space.card },
  chosen: { backgroundColor: color.page },
  text: { color: color.text, fontSize: font.body },
  grid: { flexDirection: 'row', flexWrap: 'wrap', gap: 8, padding: space.card, paddingTop: 0 },
  floor: {
    minWidth: 68,
    minHeight: size.target,
    alignItems: 'center',
    justifyContent: 'center',
    paddingHorizontal: 8,
    borderRadius: radius.card,
  },
  pressed: { opacity: 0.6 },
});
