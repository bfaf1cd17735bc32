/** Photos larger than this are made smaller, in pixels. */
export const longestSide = 2048;
