/*
 * Shows one comment, with its author and time above the text. The bin appears only if the parent
 * passes onDelete, so the right to delete is decided there and not here.
 */
import { Image, Pressable, StyleSheet, View } from 'react-native';
import { t } from '#/core/i18n';
import { color, font, size } from '#/core/tokens';
import type { MarkupComment } from '#/services/markups';
import { AppText } from '#/widgets/AppText';
import { loadIcon } from '#/widgets/icons/icons';
import { AuthorLine } from './AuthorLine';

interface Props {
  comment: MarkupComment;
  /** Only set for the author of the comment. */
  onDelete?: () => void;
}

/**
 * The comment is spread into AuthorLine, which takes the author's name and the time from it.
 * Renaming these fields in one place would leave the line empty.
 */
export const CommentRow = ({ comment, onDelete }: Props) => (
  <View style={styles.row}>
    <AuthorLine {...comment}>
      {onDelete && (
        <Pressable
          role="button"
          aria-label={`${t('删除评论')} ${comment.content}`}
          style={styles.bin}
          onPress={onDelete}
        >
          <Image source={loadIcon('icon_doc_delete')} style={styles.icon} tintColor={color.hint} />
        </Pressable>
      )}
    </AuthorLine>
    <AppText style={styles.text}>{comment.content}</AppText>
  </View>
);

/**
 * The text's left padding of 40 is the picture's width of 30 plus the gap of 10 in AuthorLine, so
 * the text starts exactly below the name. Change these numbers together.
 */
const styles = StyleSheet.create({
  row: { paddingHorizontal: 16, paddingBottom: 12, borderBottomWidth: 1, borderColor: color.line },
  bin: { width: size.target, height: size.target, alignItems: 'center', justifyContent: 'center' },
  icon: { width: 18, height: 18 },
  text: { paddingLeft: 40, color: color.text, fontSize: font.value },
});
