/** Props for views beside an input, so that a tap on them does not move the focus. Phones never move it. */
export const keepFocus = {};
