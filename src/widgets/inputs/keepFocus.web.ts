/** Props for views beside an input, so that a click on them does not move the focus. */
export const keepFocus = { onMouseDown: (event: { preventDefault(): void }) => event.preventDefault() };
