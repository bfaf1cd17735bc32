import { TextInput } from 'react-native';
import type { MentionInputProps } from './mentionInputProps';
import { useMentionInput } from './useMentionInput';

/** The field for a comment. Browsers show the text of a field in one colour only. */
export const MentionInput = (given: MentionInputProps) => (
  <TextInput
    {...useMentionInput(given)}
    value={given.draft.text}
    // Browsers tell of a moved caret only after key presses, and text may come without any.
    onChange={({ nativeEvent }) => {
      given.draft.caret = (nativeEvent as unknown as { target: HTMLTextAreaElement }).target.selectionEnd;
    }}
  />
);
