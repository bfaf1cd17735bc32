/** A phone has all its code at hand. */
export const lateCode = async (): Promise<void> => undefined;
