import { useEffect, useState } from 'react';
import type { TextInputProps } from 'react-native';
import { t } from '#/core/i18n';
import { color, maxFontScale } from '#/core/tokens';
import { longestComment } from '../mentions';
import type { MentionInputProps } from './mentionInputProps';

/** The props of the field on all platforms. Mentions are highlighted only on phones. */
export function useMentionInput({ draft, onChange, style }: MentionInputProps): TextInputProps {
  /** Places the caret after the inserted text. After that, the user controls it. */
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
    // The box around the field shows the focus.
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
