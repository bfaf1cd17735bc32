/** Browsers load the client's own web pages from its server. */
export const unpackOwnPages = async (_place: string): Promise<string | undefined> => undefined;
