/** Back to the page from which the browser came to this client. */
export const leavePage = (): void => history.back();
