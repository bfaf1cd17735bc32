/** The user is in the middle of a text. */
export const isTyping = (): boolean => !!document.activeElement?.matches('input, textarea');
