import { AppTheme } from '#/core/theme';
import { color, font } from '#/core/tokens';
import { AppText } from '#/widgets/AppText';
import { longestComment } from '../mentions';

/** How much of a comment's room is used. */
export const CommentCounter = ({ count }: { count: number }) => (
  <AppText style={{ color: color.hint, fontSize: font.note }}>
    <AppText style={{ color: AppTheme.labelTextActionColor, fontSize: font.note }}>{count}</AppText>
    {` /${longestComment}`}
  </AppText>
);
