import { useEffect, useState } from 'react';
import type { TextInputProps } from 'react-native';
import { t } from '#/core/i18n';
import { color, maxFontScale } from '#/core/tokens';
import { longestComment } from '../mentions';
import type { MentionInputProps } from './mentionInputProps';

/** What the field is on every device; only phones show mentions in colour. */
export function useMentionInput({ draft, onChange, style }: MentionInputProps): TextInputProps {
  /** The caret begins behind what was put in, not at the end; from then on it is the user's. */
  const [selection, setSelection] = useState<TextInputProps['selection']>({ start: draft.caret, end: draft.caret });
  useEffect(() => {
    const timer = setTimeout(() => setSelection(undefined), 100);
    return () => clearTimeout(timer);
  }, []);
  return {
    multiline: true,
    autoFocus: true,
    maxLength: longestComment,
    placeholder: t('写评论'),
    'aria-label': t('写评论'),
    placeholderTextColor: color.hint,
    maxFontSizeMultiplier: maxFontScale,
    underlineColorAndroid: 'transparent',
    textAlignVertical: 'top',
    selection,
    // The box around it shows where one writes.
    style: [style, { outlineWidth: 0, boxShadow: '0 0 0 transparent' }],
    onChangeText: (text) => {
      draft.write(text);
      onChange();
    },
    onSelectionChange: ({ nativeEvent: { selection: next } }) => {
      draft.caret = next.end;
    },
  };
}
