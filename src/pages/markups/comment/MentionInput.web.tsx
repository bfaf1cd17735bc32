import { TextInput } from 'react-native';
import type { MentionInputProps } from './mentionInputProps';
import { useMentionInput } from './useMentionInput';

/** The field for a comment. Browsers can't highlight parts of a text field. */
export const MentionInput = (given: MentionInputProps) => (
  <TextInput
    {...useMentionInput(given)}
    value={given.draft.text}
    // Browsers report a new caret position only after key presses, but text can also be entered in other ways.
    onChange={({ nativeEvent }) => {
      given.draft.caret = (nativeEvent as unknown as { target: HTMLTextAreaElement }).target.selectionEnd;
    }}
  />
);
