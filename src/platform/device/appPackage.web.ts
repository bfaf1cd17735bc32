/** Loads the new release. The server delivers it with the page, so reloading is enough. */
export const fetchRelease = async (_packageUrl?: string): Promise<void> => location.reload();
