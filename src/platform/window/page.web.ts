import { AppRegistry } from 'react-native';

/** The page in which the client runs. */
interface PageAddress {
  origin: string;
  path: string;
  /** Without the question mark. */
  query: string;
}

/** Renders the component that is registered under this name. */
export const drawInPage = (name: string): void =>
  AppRegistry.runApplication(name, { rootTag: document.getElementById('root') });

export const pageAddress = (): PageAddress | undefined => {
  if (!globalThis.location) return undefined;
  const { origin, pathname, search } = location;
  return { origin, path: pathname, query: search.slice(1) };
};

/** Whether the client runs in a frame of another page. The browser then shows that page's URL. */
export const isFramed = (): boolean => window.parent !== window;

/** Replaces the current URL without adding a step to the history. */
export const replaceAddress = (address: string): void => history.replaceState(history.state, '', address);

/** Restarts the client. */
export const restart = (): void => location.reload();
