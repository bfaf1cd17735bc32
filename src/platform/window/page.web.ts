import { AppRegistry } from 'react-native';

/** The page in which the client runs. */
interface PageAddress {
  origin: string;
  path: string;
  /** Without its question mark. */
  query: string;
}

/** Draws the root that is registered under this name. */
export const drawInPage = (name: string): void =>
  AppRegistry.runApplication(name, { rootTag: document.getElementById('root') });

export const pageAddress = (): PageAddress | undefined => {
  if (!globalThis.location) return undefined;
  const { origin, pathname, search } = location;
  return { origin, path: pathname, query: search.slice(1) };
};

/** Another page stands around the client, and the browser names that one's address. */
export const isFramed = (): boolean => window.parent !== window;

/** The history keeps the new address in place of the present one. */
export const replaceAddress = (address: string): void => history.replaceState(history.state, '', address);

/** Ends the client and starts it anew. */
export const restart = (): void => location.reload();
