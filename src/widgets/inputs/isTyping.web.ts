/** True while the user edits a text. */
export const isTyping = (): boolean => !!document.activeElement?.matches('input, textarea');
