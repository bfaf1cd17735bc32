/** The forms of all open pages. */
export const openForms = new Set<{ isChanged(): boolean }>();

/** Whether closing the open pages would lose something that the user has entered. */
export const hasUnsentInput = (): boolean => [...openForms].some((form) => form.isChanged());
