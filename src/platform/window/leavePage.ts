/** On phones there is no page before the client. */
export const leavePage = (): void => undefined;
