import { memo, useState, useSyncExternalStore } from 'react';
import { Pressable, StyleSheet, TextInput, View } from 'react-native';
import { t } from '#/core/i18n';
import { AppTheme } from '#/core/theme';
import { color, font, maxFontScale, radius, size, stateTag } from '#/core/tokens';
import type { CheckPoint, Verdict } from '#/services/measurement';
import { AppText } from '#/widgets/AppText';
import { readingColour } from '../items/verdict';
import {
  averageText,
  averageType,
  booleanType,
  isMissing,
  judgeTypeOf,
  needsDesignValue,
  readingsOf,
  readingsOfAverage,
} from '../judging';
import type { CellFocus, CellPlace } from './cellFocus';
import type { ItemInput } from './ItemInput';
import { numberKeys, typedNumber } from './typedNumber';

interface CellProps {
  input: ItemInput;
  focus: CellFocus;
  place: CellPlace;
  /** Distinguishes this reading from the others in the area. */
  label: string;
}

const usePoint = ({ input, place }: Pick<CellProps, 'input' | 'place'>): CheckPoint =>
  useSyncExternalStore(input.subscribe, () => input.pointOf(place.area, place.point));

/** A field for a reading. The user types it, or a connected device fills it in while the field has the focus. */
const ReadingField = memo(function ReadingField({ input, focus, place, label }: CellProps) {
  const point = usePoint({ input, place });
  const { area, point: pointPlace, index = 0 } = place;
  const text = String(readingsOf(point)[index] ?? '');
  const isSize = needsDesignValue(input.item);
  // If the points of an area are judged together, no single reading is marked as failed.
  const isOk = judgeTypeOf(input.item)?.autoCalculate ? point.isOk : null;
  const [isFocused, setIsFocused] = useState(false);
  const read = (entered: string) => {
    const typed = typedNumber(entered);
    if (typed !== undefined) input.setReading(area, pointPlace, typed, index);
  };
  return (
    <TextInput
      ref={(cell) => focus.register(place, cell)}
      aria-label={label}
      aria-invalid={isOk === false}
      style={[
        styles.field,
        isSize && (place.index === undefined ? styles.wide : styles.third),
        text.length > (isSize ? 6 : 5) && styles.long,
        { color: readingColour(isOk, point.isBurstPoint) },
        isOk === false && styles.failed,
        isFocused && { borderColor: AppTheme.primaryColor },
      ]}
      value={text}
      {...numberKeys}
      returnKeyType="next"
      submitBehavior="submit"
      // Browsers select the text a moment after the focus. In an empty field, that would replace what is already typed.
      selectTextOnFocus={!isFocused && text !== ''}
      maxLength={12}
      maxFontSizeMultiplier={maxFontScale}
      onChangeText={read}
      onSubmitEditing={() => focus.focusNext(place)}
      onFocus={() => {
        setIsFocused(true);
        focus.noteFocus(place);
      }}
      onBlur={() => {
        setIsFocused(false);
        focus.noteBlur(place);
      }}
    />
  );
});

/** A choice between passed and failed. Nothing is selected at first. */
const YesNoField = memo(function YesNoField({ input, place, label }: CellProps) {
  const [value] = readingsOf(usePoint({ input, place }));
  const choices: [answer: number, verdict: Verdict, name: string][] = [
    [0, true, t('合格')],
    [1, false, t('不合格')],
  ];
  return (
    <View role="radiogroup" aria-label={label} style={styles.choices}>
      {choices.map(([answer, isOk, name]) => {
        const isChosen = !isMissing(value) && Number(value) === answer;
        const colours = isOk ? stateTag.done : stateTag.act;
        return (
          <Pressable
            key={answer}
            role="radio"
            aria-checked={isChosen}
            aria-label={`${answer} ${name}`}
            style={[styles.choice, isChosen && { borderColor: colours.text, backgroundColor: colours.text }]}
            onPress={() => input.setReading(place.area, place.point, answer)}
          >
            <AppText style={[styles.choiceText, isChosen && { color: color.white }]}>{`${answer}  ${name}`}</AppText>
          </Pressable>
        );
      })}
    </View>
  );
});

/** A point that is measured three times. Its average is judged. */
function AverageField({ input, focus, place, label }: CellProps) {
  const point = usePoint({ input, place });
  const colours = point.isOk === true ? stateTag.done : point.isOk === false ? stateTag.act : stateTag.draft;
  return (
    <View style={styles.average}>
      {Array.from({ length: readingsOfAverage }, (_, index) => (
        <ReadingField
          // biome-ignore lint/suspicious/noArrayIndexKey: readings are identified by their position
          key={index}
          {...{ input, focus }}
          place={{ ...place, index }}
          label={`${label}-${index + 1}`}
        />
      ))}
      <View style={[styles.result, { backgroundColor: colours.ground }]}>
        <AppText style={styles.resultLabel}>{t('平均值')}</AppText>
        <AppText numberOfLines={1} style={[styles.link, { color: colours.text }]}>
          {averageText(readingsOf(point))}
        </AppText>
      </View>
    </View>
  );
}

/** The field for a point, depending on how its item is judged. */
export const PointField = (props: CellProps) => {
  const code = props.input.item.judgeType?.code;
  if (code === booleanType) return <YesNoField {...props} />;
  return code === averageType ? <AverageField {...props} /> : <ReadingField {...props} />;
};

const styles = StyleSheet.create({
  link: { fontSize: font.value },
  field: {
    // Five of them fit side by side on a phone.
    width: 62,
    minHeight: 48,
    paddingHorizontal: 0,
    borderWidth: 2,
    borderColor: color.lineDay,
    borderRadius: radius.card,
    backgroundColor: color.white,
    fontSize: 20,
    fontWeight: 'bold',
    textAlign: 'center',
    // The border shows the focus.
    outlineWidth: 0,
  },
  /** Sizes need more digits than deviations. */
  wide: { width: 90 },
  third: { width: 76 },
  long: { fontSize: font.body },
  failed: { borderColor: stateTag.act.text, backgroundColor: stateTag.act.ground },
  choices: { flexDirection: 'row', gap: 12 },
  choice: {
    minWidth: 110,
    minHeight: size.target,
    alignItems: 'center',
    justifyContent: 'center',
    borderWidth: 1,
    borderColor: color.lineDay,
    borderRadius: radius.card,
  },
  choiceText: { fontSize: font.value },
  average: { flexDirection: 'row', flexWrap: 'wrap', alignItems: 'center', gap: 8 },
  result: { minWidth: 76, minHeight: 48, alignItems: 'center', justifyContent: 'center', borderRadius: radius.card },
  resultLabel: { color: color.textSecond, fontSize: font.note },
});
