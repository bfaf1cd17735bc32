import { StyleSheet, TextInput, View } from 'react-native';
import { t } from '#/core/i18n';
import { logError } from '#/core/log';
import { color, font, lineHeight, maxFontScale, space } from '#/core/tokens';
import { RequiredStarView } from '#/widgets/RequiredStarView';
import { useEditableValue } from '#/widgets/useEditableValue';
import { type FieldViewProps, useFieldMemory, useHighlight, useTopic } from '../engine';
import { type Phrase, type StandardText, type ValueMode, withPhrases, withStandard } from './phrases';
import { TextLengthCounterView } from './TextLengthCounterView';

interface Props extends FieldViewProps<string> {
  /** The accessible name of the field; it isn't shown. */
  title?: string;
  placeholder?: string;
  maxLength?: number;
  showStar?: boolean;
  editable?: boolean;
  /** The topic on which standard phrases for this text are published. */
  dataSubKey?: string | null;
  valueMode?: ValueMode;
  /** Called only when phrases have changed the text. */
  onContentChange?: (text: string) => void;
}

/** A text of several lines. */
export function TextareaView(props: Props) {
  const { title, placeholder = t('描述(必填项)...'), maxLength = 255, showStar, editable = true } = props;
  const [text, setText, latest] = useEditableValue(props.value ?? '');

  const change = (next: string, isAutomatic?: boolean) => {
    setText(next);
    props.selectCallback?.(next, false, isAutomatic);
  };
  /** The phrase that a standard has added to the text. */
  const standard = useFieldMemory<string>();
  const highlight = useHighlight();
  useTopic<Phrase[] | StandardText | null>(props.dataSubKey, (received) => {
    if (!received) return;
    let next: string;
    // A list contains phrases that the user has ticked, an object comes from the standards of the checked items.
    const isTicked = Array.isArray(received);
    if (isTicked) {
      if (!received.length) return;
      next = withPhrases(latest.current, received, maxLength, props.valueMode);
    } else if ('offered' in received) {
      if (received.isKnown) {
        standard.current ??= received.phrase;
        return;
      }
      next = withStandard(latest.current, standard.current, received, maxLength);
      if (received.phrase || !received.offered.includes(standard.current ?? '')) standard.current = received.phrase;
      if (next === latest.current) return;
      highlight(!!latest.current);
    } else return logError('数据格式错误', received);
    change(next, !isTicked);
    props.onContentChange?.(next);
  });

  return (
    <RequiredStarView showStar={showStar}>
      <View style={styles.field}>
        <TextInput
          aria-label={title?.trim() || placeholder}
          multiline
          readOnly={!editable}
          placeholder={placeholder}
          placeholderTextColor={color.hint}
          maxLength={maxLength}
          maxFontSizeMultiplier={maxFontScale}
          textAlignVertical="top"
          style={[styles.input, growing]}
          value={text}
          onChangeText={(typed) => change(typed)}
        />
      </View>
      <TextLengthCounterView text={text} limitCount={maxLength} />
    </RequiredStarView>
  );
}

/** In browsers, a text field grows with its text only with this style. On phones it always does. */
const growing = { fieldSizing: 'content' } as object;

const styles = StyleSheet.create({
  field: { paddingHorizontal: space.row, backgroundColor: color.row },
  input: {
    minHeight: 120,
    paddingVertical: 14,
    color: color.text,
    fontSize: font.value,
    lineHeight: lineHeight(font.value),
    outlineWidth: 0,
  },
});
