/** Reports a failure that the user is not told about. */
export const logError = (context: string, error: unknown): void => console.error(context, error);
