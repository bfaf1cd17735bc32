import { reloadAppAsync } from 'expo';

/** The page in which the client runs. */
interface PageAddress {
  origin: string;
  path: string;
  /** Without the question mark. */
  query: string;
}

/** On a phone the system starts the client. */
export const drawInPage = (_name: string): void => undefined;

/** On a phone the client has no URL. Links arrive as messages. */
export const pageAddress = (): PageAddress | undefined => undefined;
export const isFramed = (): boolean => false;
export const replaceAddress = (_address: string): void => undefined;

/** Restarts the client. */
export const restart = (): void => {
  const begin = async () => {
    // The server would outlive the client and prevent a new one from starting.
    const { getActiveServer } = await import('@dr.pogodin/react-native-static-server');
    await getActiveServer()?.stop();
  };
  begin()
    .catch((error: unknown) => console.warn('The local server goes on', error))
    .then(() => reloadAppAsync('restart'))
    .catch((error: unknown) => console.error('The client does not start anew', error));
};
