import { color, font, radius, size } from '#/core/tokens';

/** A field that stands beside others in a row. */
export const boxedInput = {
  flex: 1,
  minWidth: 0,
  height: size.target,
  paddingLeft: 10,
  // Single fields of a page have room for a button there.
  paddingRight: 10,
  borderWidth: 1,
  borderColor: color.lineDay,
  borderRadius: radius.card,
  fontSize: font.body,
} as const;
