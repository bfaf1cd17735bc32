/*
 * Draws one area of a measured item: a header with its name, verdict and buttons, and below it the
 * fields of its points in groups. The data stays in the shared ItemInput, which the block
 * subscribes to and asks by the area's key. The index serves for the name and the delete button
 * only, so areas can be renumbered without losing their data.
 */
import { memo, useMemo, useSyncExternalStore } from 'react';
import { StyleSheet, View } from 'react-native';
import { t } from '#/core/i18n';
import { color, font, size, space, stateTag } from '#/core/tokens';
import { AppText } from '#/widgets/AppText';
import { TouchTarget } from '#/widgets/TouchTarget';
import { areaName } from '../bill/texts';
import { groupsOf } from '../judging';
import { AreaMark } from './AreaMark';
import type { CellFocus } from './cellFocus';
import { PointField } from './cells';
import type { ItemInput } from './ItemInput';
import { removeAreas } from './removeAreas';

interface Props {
  input: ItemInput;
  focus: CellFocus;
  /** The key of the area. It stays the same when the area's number changes. */
  areaKey: string;
  /**
   * Counts from 0. The area at 0 has no delete button, so this block can't remove the first area.
   */
  index: number;
}

/** A measured area with its result and a field for each point. */
export const AreaBlock = memo(function AreaBlock({ input, focus, areaKey, index }: Props) {
  // The snapshot is a plain value, so a change in the store redraws the block through this hook
  // only if the verdict differs. An undefined verdict becomes null, which hides the text.
  const isOk = useSyncExternalStore(input.subscribe, () => input.areaOf(areaKey).isOk ?? null);
  const name = areaName(index);
  // Calculated again only for another input or key, so the point count and the item have to stay
  // the same within one input.
  const groups = useMemo(() => {
    const places = Array.from({ length: input.pointCount }, (_, point) => ({ area: areaKey, point }));
    return groupsOf(places, input.item);
  }, [input, areaKey]);
  // Points count from 0 but are labelled from 1. Deleting hands removeAreas the area as it is at
  // the time of the press, with the actual removal as a callback.
  return (
    <View style={styles.area}>
      <View style={styles.header}>
        <AppText style={styles.name}>{name}</AppText>
        {isOk !== null && (
          <AppText style={[styles.verdict, { color: isOk ? stateTag.done.text : stateTag.act.text }]}>
            {isOk ? t('合格') : t('不合格')}
          </AppText>
        )}
        <View style={styles.fill} />
        {!!input.drawing.drawingKdocFileId && <AreaMark input={input} areaKey={areaKey} name={name} />}
        {index > 0 && (
          <TouchTarget
            reach={8}
            role="button"
            aria-label={`${t('删除')} ${name}`}
            style={styles.remove}
            onPress={() => removeAreas([{ area: input.areaOf(areaKey) }], () => input.remove(areaKey))}
          >
            <AppText style={styles.minus}>{t('删除')}</AppText>
          </TouchTarget>
        )}
      </View>
      {groups.map((places) => (
        <View key={places[0]?.point} style={styles.points}>
          {places.map((place) => (
            <PointField key={place.point} {...{ input, focus, place }} label={`${name} ${place.point + 1}`} />
          ))}
        </View>
      ))}
    </View>
  );
});

const styles = StyleSheet.create({
  area: {
    paddingHorizontal: space.row,
    paddingBottom: 4,
    borderBottomWidth: 1,
    borderColor: color.lineDay,
    backgroundColor: color.white,
  },
  header: { minHeight: size.target, flexDirection: 'row', alignItems: 'center', gap: 10 },
  name: { color: color.text, fontSize: font.title, fontWeight: 'bold' },
  verdict: { fontSize: font.body },
  fill: { flex: 1 },
  remove: { paddingVertical: 6 },
  minus: { color: color.errorText, fontSize: font.body },
  points: { flexDirection: 'row', flexWrap: 'wrap', gap: 8, marginBottom: 10 },
});
