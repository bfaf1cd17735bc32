import { AppTheme } from '#/core/theme';
import { color, font } from '#/core/tokens';
import { AppText } from '#/widgets/AppText';
import { longestComment } from '../mentions';

/** The number of characters in a comment, and the maximum. */
export const CommentCounter = ({ count }: { count: number }) => (
  <AppText style={{ color: color.hint, fontSize: font.note }}>
    <AppText style={{ color: AppTheme.labelTextActionColor, fontSize: font.note }}>{count}</AppText>
    {` /${longestComment}`}
  </AppText>
);
