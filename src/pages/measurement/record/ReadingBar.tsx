/*
 * Shows a row of keys for the reading field that currently has the focus, and nothing while no
 * field is current. ReadingBar listens to the CellFocus for the place, and Keys listens to the
 * ItemInput for the point at that place. The keys write back through the same two objects: sign
 * and verdict go to the input, and "next" goes to the focus, which may add an area.
 */
import { useSyncExternalStore } from 'react';
import { Pressable, StyleSheet, View } from 'react-native';
import { t } from '#/core/i18n';
import { AppTheme } from '#/core/theme';
import { color, column, font, radius, size, stateTag } from '#/core/tokens';
import { AppText } from '#/widgets/AppText';
import { keepFocus } from '#/widgets/inputs/keepFocus';
import { isMeasured, judgeTypeOf, readingsOf } from '../judging';
import type { CellFocus, CellPlace } from './cellFocus';
import type { ItemInput } from './ItemInput';

interface KeyProps {
  text: string;
  label?: string;
  tint?: string;
  onPress: () => void;
}

/**
 * Pressing a key must leave the reading field focused: its blur clears focus.current, and that
 * would remove the bar.
 */
const Key = ({ text, label, tint = color.text, onPress }: KeyProps) => (
  <Pressable
    {...keepFocus}
    role="button"
    aria-label={label}
    // The return key does the same, and the Tab key should move only between readings.
    tabIndex={-1}
    style={({ pressed }) => [styles.key, { borderColor: tint }, pressed && styles.pressed]}
    onPress={onPress}
  >
    <AppText style={[styles.link, { color: tint }]}>{text}</AppText>
  </Pressable>
);

/**
 * The bar above the keyboard while a reading is entered. It has the sign and the "next" key, which number keyboards
 * lack, and lets the user set the verdict.
 */
export function ReadingBar({ input, focus }: { input: ItemInput; focus: CellFocus }) {
  const place = useSyncExternalStore(focus.subscribe, () => focus.current);
  if (!place) return null;
  // Keys is a component of its own because its subscription needs a place, and a hook can't follow
  // the early return above.
  return <Keys {...{ input, focus, place }} />;
}

function Keys({ input, focus, place }: { input: ItemInput; focus: CellFocus; place: CellPlace }) {
  const { area, point, index = 0 } = place;
  // The snapshot is the result of isMeasured, not the point, so further digits don't redraw the
  // bar while that result stays the same.
  const hasReading = useSyncExternalStore(input.subscribe, () => isMeasured(input.pointOf(area, point)));
  // Reads the text when pressed, since the bar isn't redrawn for each digit. "3.5" becomes "-3.5"
  // and then "3.5" again; an empty field gets a lone "-", to which the digits are added.
  const changeSign = () => {
    const text = String(readingsOf(input.pointOf(area, point))[index] ?? '');
    input.setReading(area, point, text.startsWith('-') ? text.slice(1) : `-${text}`, index);
  };
  // The verdict keys need a measured point and a judge type with autoCalculate. They pass no
  // index, because a verdict belongs to the whole point, even if it has several readings.
  return (
    <View role="toolbar" style={styles.ground}>
      <View style={styles.bar}>
        <Key text="±" label={t('正负号')} onPress={changeSign} />
        <Key text={t('下一个')} tint={AppTheme.primaryColor} onPress={() => focus.focusNext(place)} />
        {hasReading && judgeTypeOf(input.item)?.autoCalculate && (
          <>
            <AppText numberOfLines={2} style={styles.label}>
              {t('指定测量结果')}
            </AppText>
            <Key text={t('合格')} tint={stateTag.done.text} onPress={() => input.judgeByHand(area, point, true)} />
            <Key text={t('不合格')} tint={stateTag.act.text} onPress={() => input.judgeByHand(area, point, false)} />
          </>
        )}
      </View>
    </View>
  );
}

/**
 * The ground spans the full width and draws the top line, while the bar inside is centred and
 * limited. The label takes the remaining space, which pushes the verdict keys to the right end.
 */
const styles = StyleSheet.create({
  link: { fontSize: font.value },
  ground: { borderTopWidth: 1, borderColor: color.lineDay, backgroundColor: color.white },
  bar: {
    width: '100%',
    maxWidth: column.reading,
    alignSelf: 'center',
    minHeight: 56,
    flexDirection: 'row',
    alignItems: 'center',
    gap: 8,
    paddingHorizontal: 12,
  },
  label: { flex: 1, color: color.textSecond, fontSize: font.note, textAlign: 'right' },
  key: {
    minWidth: size.target,
    minHeight: size.target,
    alignItems: 'center',
    justifyContent: 'center',
    paddingHorizontal: 10,
    borderWidth: 1,
    borderRadius: radius.card,
  },
  pressed: { backgroundColor: color.line },
});
