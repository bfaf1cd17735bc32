/** The parameters of every page, by its name. The client's list of features extends this interface. */
// biome-ignore lint/suspicious/noEmptyInterface: see above
export interface Pages {}

/** The name of an existing page. */
export type PageName = keyof Pages & string;

/** For a page name from a menu, a message or a web module. If the page does not exist, opening it shows an error. */
export const namedPage = (name: string): PageName => name as PageName;
