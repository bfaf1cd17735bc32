import { useEffect, useRef, useState } from 'react';
import { Pressable, ScrollView, StyleSheet, useWindowDimensions, View } from 'react-native';
import { t } from '#/core/i18n';
import { type Id, sameId } from '#/core/ids';
import { AppTheme } from '#/core/theme';
import { color, font, size } from '#/core/tokens';
import type { Building } from '#/services/buildings';
import { AppText } from '#/widgets/AppText';
import { FootBar } from '#/widgets/buttons/FootBar';
import type { LevelCache } from './LevelCache';
import { choicesIn, type Levels, type Site } from './levels';

interface ColumnProps<Item> {
  label: string;
  items: readonly Item[];
  chosen?: { id: Id };
  /** The chosen item can be tapped again. */
  again?: boolean;
  onChoose: (item: Item) => void;
}

function Column<Item extends { id: Id; name: string }>({ label, items, chosen, again, onChoose }: ColumnProps<Item>) {
  if (!items.length) return null;
  return (
    <ScrollView accessibilityRole="radiogroup" accessibilityLabel={label} style={styles.column}>
      {items.map((item) => {
        const isChosen = sameId(item.id, chosen?.id);
        const tint = AppTheme.labelTextActionColor;
        return (
          <Pressable
            key={item.id}
            role="radio"
            aria-checked={isChosen}
            style={styles.entry}
            onPress={() => (!isChosen || again) && onChoose(item)}
          >
            <AppText numberOfLines={3} style={[styles.name, isChosen && { color: tint, borderBottomColor: tint }]}>
              {item.name}
            </AppText>
          </Pressable>
        );
      })}
    </ScrollView>
  );
}

const noLevels: Levels = { units: [], floors: [], rooms: [] };

interface Props {
  buildings: readonly Building[];
  start: Site;
  /** The levels of the initially chosen building. */
  startLevels: Levels;
  cache: LevelCache;
  onCancel: () => void;
  onDone: (site: Site) => void;
  /** Called when the panel is closed, in whichever way. */
  onLeave?: () => void;
}

/** Columns for building, unit, floor and room. Each appears when the one before it has a choice. */
export function SitePanel({ buildings, start, startLevels, cache, onCancel, onDone, onLeave }: Props) {
  const leave = useRef(onLeave);
  useEffect(() => () => leave.current?.(), []);
  const { height } = useWindowDimensions();
  const [site, setSite] = useState(start);
  const [levels, setLevels] = useState(startLevels);
  const asked = useRef(start.selectedBuilding);
  const { units, floors, rooms } = choicesIn(levels, site);
  const { selectedBuilding, selectedUnit, selectedFloor } = site;

  // Select the building before its levels are loaded, since the user may only want to confirm the building.
  const chooseBuilding = async (building: Building) => {
    asked.current = building;
    setSite({ selectedBuilding: building });
    setLevels(noLevels);
    const loaded = await cache.load(building);
    if (asked.current === building) setLevels(loaded);
  };

  return (
    <View style={{ height: height / 2 }}>
      <AppText role="heading" style={styles.title}>
        {t('选择部位')}
      </AppText>
      <View style={styles.columns}>
        <Column
          label={t('单体')}
          items={buildings}
          chosen={selectedBuilding}
          again={!cache.has(selectedBuilding)}
          onChoose={chooseBuilding}
        />
        <Column
          label={t('单元')}
          items={units}
          chosen={selectedUnit}
          onChoose={(unit) => setSite({ selectedBuilding, selectedUnit: unit })}
        />
        <Column
          label={t('楼层')}
          items={floors}
          chosen={selectedFloor}
          onChoose={(floor) => setSite({ selectedBuilding, selectedUnit, selectedFloor: floor })}
        />
        <Column
          label={t('房间')}
          items={rooms}
          chosen={site.selectedRoom}
          // A room is the last level, so the choice is complete.
          onChoose={(room) => onDone({ ...site, selectedRoom: room })}
        />
      </View>
      <FootBar
        inSheet
        actions={[
          { text: t('取消'), onPress: onCancel },
          { text: t('确定'), tone: 'main', onPress: () => onDone(site) },
        ]}
      />
    </View>
  );
}

const styles = StyleSheet.create({
  title: {
    paddingVertical: 12,
    borderBottomWidth: 1,
    borderColor: color.lineDay,
    fontSize: font.title,
    fontWeight: 'bold',
    textAlign: 'center',
  },
  columns: { flex: 1, flexDirection: 'row' },
  column: { flex: 1 },
  entry: {
    minHeight: size.target,
    alignItems: 'center',
    justifyContent: 'center',
    paddingHorizontal: 6,
    outlineOffset: -2,
  },
  name: {
    maxWidth: '100%',
    paddingBottom: 2,
    borderBottomWidth: 2,
    borderBottomColor: 'transparent',
    fontSize: font.value,
    textAlign: 'center',
  },
});
