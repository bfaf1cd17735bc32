/** On a phone all files of the client are installed. */
export const fetchClientFiles = async (): Promise<void> => undefined;
