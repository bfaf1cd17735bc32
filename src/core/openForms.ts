/** The forms of all open pages. */
export const openForms = new Set<{ isChanged(): boolean }>();

/** Whether something that the user has entered would go with the open pages. */
export const hasUnsentInput = (): boolean => [...openForms].some((form) => form.isChanged());
