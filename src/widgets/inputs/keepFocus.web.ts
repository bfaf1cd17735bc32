/** For views beside an input: pressing them leaves the focus where it is. */
export const keepFocus = { onMouseDown: (event: { preventDefault(): void }) => event.preventDefault() };
