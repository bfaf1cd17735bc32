import { TextInput } from 'react-native';
import type { MentionInputProps } from './mentionInputProps';
import { useMentionInput } from './useMentionInput';

/** The field for a comment. Browsers show the text of a field in one colour only. */
export function MentionInput(given: MentionInputProps) {
  const { ref, props } = useMentionInput(given);
  return <TextInput {...props} ref={ref} value={given.draft.text} />;
}
