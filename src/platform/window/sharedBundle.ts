/** A phone has all its code at hand. */
export const loadSharedBundle = async (): Promise<void> => undefined;
