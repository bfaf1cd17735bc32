import { useSyncExternalStore } from 'react';
import { Image, StyleSheet } from 'react-native';
import { t } from '#/core/i18n';
import { AppTheme } from '#/core/theme';
import { color, font, size } from '#/core/tokens';
import { choosePlace } from '#/preview/places';
import type { MeasureArea } from '#/services/measurement';
import { AppText } from '#/widgets/AppText';
import { loadIcon } from '#/widgets/icons/icons';
import { TouchTarget } from '#/widgets/TouchTarget';
import { isMarked, marksOf } from '../bill/drawingMarks';
import type { ItemInput } from './ItemInput';

/** Lets the user mark the area on the drawing, which also shows the item's other areas. */
const markOnDrawing = async (input: ItemInput, areaKey: string): Promise<void> => {
  const { drawingKdocFileId, drawingName } = input.drawing;
  const { drawingPositionX, drawingPositionY } = input.areaOf(areaKey);
  // Keep an empty entry for this area, so that the others keep their numbers.
  const others = input.areas.map(({ key, area }) => (key === areaKey ? {} : area));
  const point = await choosePlace({
    on: 'drawing',
    record: 'measuredArea',
    place: { drawingKdocFileId, drawingName, drawingPositionX, drawingPositionY },
    loadDotsData: async () => ({ data: marksOf({ itemName: input.item.name, measurementRecords: others }) }),
  });
  input.setMark(areaKey, point as MeasureArea | undefined);
};

interface Props {
  input: ItemInput;
  areaKey: string;
  name: string;
}

/** Shows whether an area is marked on the bill's drawing. A press opens the drawing. */
export function AreaMark({ input, areaKey, name }: Props) {
  const isSet = useSyncExternalStore(input.subscribe, () => isMarked(input.areaOf(areaKey)));
  const text = isSet ? t('已经标记') : t('标记图纸');
  const tint = isSet ? AppTheme.primaryColor : color.textSecond;
  return (
    <TouchTarget
      reach={{ x: 4, y: 8 }}
      role="button"
      aria-label={`${name} ${text}`}
      style={styles.mark}
      onPress={() => void markOnDrawing(input, areaKey)}
    >
      <Image source={loadIcon('icon_tab_drawing')} style={styles.icon} tintColor={tint} />
      <AppText style={[styles.text, { color: tint }]}>{text}</AppText>
    </TouchTarget>
  );
}

const styles = StyleSheet.create({
  mark: { flexDirection: 'row', alignItems: 'center', gap: 4, paddingVertical: 6, paddingHorizontal: 4 },
  icon: { width: size.iconSmall, height: size.iconSmall },
  text: { fontSize: font.body },
});
