/** Returns to the page from which the user came to the client. */
export const leavePage = (): void => history.back();
