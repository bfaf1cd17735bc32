import type { StyleProp, TextStyle } from 'react-native';
import type { CommentDraft } from '../CommentDraft';

export interface MentionInputProps {
  draft: CommentDraft;
  /** Called when the text of the draft has changed. */
  onChange: () => void;
  style?: StyleProp<TextStyle>;
}
