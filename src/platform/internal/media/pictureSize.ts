/** Photos whose longer side exceeds this are scaled down, in pixels. */
export const longestSide = 2048;
