/** For views beside an input: pressing them leaves the focus where it is. Phones never move it. */
export const keepFocus = {};
