import { TextInput } from 'react-native';
import { AppTheme } from '#/core/theme';
import { AppText } from '#/widgets/AppText';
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
      {toRuns(text, known).map((run, index) => (
        // biome-ignore lint/suspicious/noArrayIndexKey: the parts of the text have no state
        <AppText key={index} style={run.isMention && mention}>
          {run.text}
        </AppText>
      ))}
    </TextInput>
  );
}
