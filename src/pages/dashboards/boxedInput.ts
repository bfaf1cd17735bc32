import { color, font, radius, size } from '#/core/tokens';

/** The style of an input beside others in a row. */
export const boxedInput = {
  flex: 1,
  minWidth: 0,
  height: size.target,
  paddingLeft: 10,
  // By default there is space for a button at the right.
  paddingRight: 10,
  borderWidth: 1,
  borderColor: color.lineDay,
  borderRadius: radius.card,
  fontSize: font.body,
} as const;
