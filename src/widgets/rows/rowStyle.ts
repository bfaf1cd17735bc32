import { color, size, space } from '#/core/tokens';

/** What every row of a settings, detail or filter page looks like. */
export const rowStyle = {
  minHeight: size.row,
  flexDirection: 'row',
  alignItems: 'center',
  paddingHorizontal: space.row,
  paddingVertical: 8,
  backgroundColor: color.row,
} as const;
