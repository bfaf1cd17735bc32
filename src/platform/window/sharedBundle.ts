/** On a phone all code is installed. */
export const loadSharedBundle = async (): Promise<void> => undefined;
