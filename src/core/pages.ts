/** What every page of the client is opened with, by its name; the client's list of features fills it in. */
// biome-ignore lint/suspicious/noEmptyInterface: see above
export interface Pages {}

/** A page that the client has. */
export type PageName = keyof Pages & string;

/** A page as a menu, a message or a web module names it. Whoever opens one that this client lacks is told so. */
export const namedPage = (name: string): PageName => name as PageName;
