import { useEffect, useRef, useState } from 'react';
import type { TextInput, TextInputProps } from 'react-native';
import { t } from '#/core/i18n';
import { color, maxFontScale } from '#/core/tokens';
import type { MentionInputProps } from './mentionInputProps';
import { longestComment } from './mentions';

/** What the field is on every device; only phones show mentions in colour. */
export function useMentionInput({ draft, onChange, style }: MentionInputProps) {
  const ref = useRef<TextInput>(null);
  const [start] = useState(draft.caret);
  useEffect(() => {
    // The caret stands behind what was put in, not at the end.
    const timer = setTimeout(() => ref.current?.setSelection(start, start), 100);
    return () => clearTimeout(timer);
  }, [start]);
  const props: TextInputProps = {
    multiline: true,
    autoFocus: true,
    maxLength: longestComment,
    placeholder: t('写评论'),
    'aria-label': t('写评论'),
    placeholderTextColor: color.hint,
    maxFontSizeMultiplier: maxFontScale,
    underlineColorAndroid: 'transparent',
    textAlignVertical: 'top',
    style,
    onChangeText: (text) => {
      draft.write(text);
      onChange();
    },
    onSelectionChange: ({ nativeEvent: { selection } }) => {
      draft.caret = selection.end;
    },
  };
  return { ref, props };
}
