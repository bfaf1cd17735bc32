import { Text, TextInput } from 'react-native';
import { AppTheme } from '#/core/theme';
import { toRuns } from '../mentions';
import type { MentionInputProps } from './mentionInputProps';
import { useMentionInput } from './useMentionInput';

/** The field for a comment. Mentioned people are highlighted. */
export function MentionInput(given: MentionInputProps) {
  const props = useMentionInput(given);
  const { text, known } = given.draft;
  const mention = { color: AppTheme.labelTextActionColor };
  return (
    <TextInput {...props}>
      {/* `AppText` would replace the font of the field by its own. */}
      {toRuns(text, known).map((run, index) => (
        // biome-ignore lint/suspicious/noArrayIndexKey: the parts of the text have no state
        <Text key={index} style={run.isMention && mention}>
          {run.text}
        </Text>
      ))}
    </TextInput>
  );
}
