import type { StyleProp, TextStyle } from 'react-native';
import type { CommentDraft } from '../CommentDraft';

export interface MentionInputProps {
  draft: CommentDraft;
  /** The draft has another text now. */
  onChange: () => void;
  style?: StyleProp<TextStyle>;
}
