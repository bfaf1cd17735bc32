/*
 * Draws a building from three stacked images, with the completed and total floor counts and the
 * name below. `levelsOf` turns the counts into offsets, and these shift two mask images over the
 * fixed picture.
 */
import { Image, StyleSheet, View } from 'react-native';
import { AppTheme } from '#/core/theme';
import { color, font } from '#/core/tokens';
import type { ProgressBuilding } from '#/services/statistics/imageProgress';
import { AppText } from '#/widgets/AppText';
import { loadIcon } from '#/widgets/icons/icons';
import { levelsOf } from './levels';

/** A building, filled up to the completed floors. */
export function BuildingTile({ building, maxFloor }: { building: ProgressBuilding; maxFloor: number }) {
  // Both levels are used as `bottom`, the distance from the lower edge of the drawing, so a larger
  // level lifts its mask higher.
  const levels = levelsOf(building, maxFloor);
  return (
    <View style={styles.tile}>
      <View style={styles.drawing}>
        <Image source={loadIcon('icon_building_all')} style={styles.building} />
        <Image source={loadIcon('icon_building_mask')} style={[styles.floors, { bottom: levels.completed }]} />
        <Image source={loadIcon('icon_building_mask_top')} style={[styles.top, { bottom: levels.total }]} />
      </View>
      <AppText style={styles.text}>
        （<AppText style={{ color: AppTheme.imageTintColor }}>{building.completed}</AppText>/{building.total}）
      </AppText>
      <AppText numberOfLines={2} style={styles.text}>
        {building.name}
      </AppText>
    </View>
  );
}

/**
 * The picture is 114 high in a drawing of 134, which leaves 20 free beneath it. `overflow:
 * 'hidden'` cuts off whatever part of a mask is lifted past the top.
 */
const styles = StyleSheet.create({
  tile: { width: 104, alignItems: 'center', paddingVertical: 8 },
  drawing: { width: 68, height: 134, backgroundColor: color.white, overflow: 'hidden' },
  building: { position: 'absolute', top: 0, left: 0, width: 68, height: 114 },
  floors: { position: 'absolute', left: -1, width: 68, height: 82 },
  top: { position: 'absolute', left: 16, width: 36, height: 101 },
  text: { color: color.text, fontSize: font.body, textAlign: 'center' },
});
