import { useSyncExternalStore } from 'react';
import { Image, StyleSheet } from 'react-native';
import { QC_STATE_QUALIFIED, QC_STATE_UNQUALIFIED } from '#/core/constants';
import { t } from '#/core/i18n';
import { storage } from '#/core/session';
import { AppTheme } from '#/core/theme';
import { color, font, size } from '#/core/tokens';
import { BimFileEntry } from '#/pages/common/preview/BimFileEntry';
import type { MeasureArea } from '#/services/measurement';
import { AppText } from '#/widgets/AppText';
import { loadIcon } from '#/widgets/icons';
import { TouchTarget } from '#/widgets/TouchTarget';
import type { ItemInput } from './ItemInput';

const isMarked = ({ drawingPositionX, drawingPositionY }: MeasureArea): boolean =>
  typeof drawingPositionX === 'number' && typeof drawingPositionY === 'number';

/** An area among the marks of a drawing, which show what passed and what didn't. */
const markOf = ({ drawingPositionX, drawingPositionY, isOk }: MeasureArea, id: string) => ({
  id,
  qcState: isOk === true ? QC_STATE_QUALIFIED : isOk === false ? QC_STATE_UNQUALIFIED : undefined,
  drawingPositionX,
  drawingPositionY,
});

/** Lets the user mark on the drawing where the area lies, beside the others of the item. */
const markOnDrawing = (input: ItemInput, areaKey: string): void => {
  const { drawingKdocFileId, drawingName } = input.drawing;
  const { drawingPositionX, drawingPositionY } = input.areaOf(areaKey);
  const others = input.areas.flatMap(({ key, area }, index) =>
    key !== areaKey && isMarked(area) ? [markOf(area, `${t('测区')}${index + 1}`)] : [],
  );
  storage.bimFileChooseCallback = (place) => input.mark(areaKey, (place as MeasureArea | undefined) ?? undefined);
  BimFileEntry.chooseBlueprintFromMeasurementNew(
    null,
    drawingKdocFileId,
    drawingName,
    drawingPositionX,
    drawingPositionY,
    false,
    async () => ({ data: others }),
  );
};

interface Props {
  input: ItemInput;
  areaKey: string;
  name: string;
}

/** Says whether an area is marked on the bill's drawing, and leads there. */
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
      onPress={() => markOnDrawing(input, areaKey)}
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
