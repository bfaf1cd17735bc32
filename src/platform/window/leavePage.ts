/** Phones have nothing before the client. */
export const leavePage = (): void => undefined;
