/** Fetches the new release: the server hands it out with the page. */
export const fetchRelease = async (_packageUrl?: string): Promise<void> => location.reload();
