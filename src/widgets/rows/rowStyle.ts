import { color, size, space } from '#/core/tokens';

/** The common style of rows on settings, detail and filter pages. */
export const rowStyle = {
  minHeight: size.row,
  flexDirection: 'row',
  alignItems: 'center',
  paddingHorizontal: space.row,
  paddingVertical: 8,
  backgroundColor: color.row,
} as const;
