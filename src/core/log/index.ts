/** Reports an error that is not shown to the user. */
export const logError = (context: string, error: unknown): void => console.error(context, error);
