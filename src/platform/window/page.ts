import { reloadAppAsync } from 'expo';

/** The page in which the client runs. */
interface PageAddress {
  origin: string;
  path: string;
  /** Without its question mark. */
  query: string;
}

/** A phone starts its client by itself, under the name that its project knows. */
export const drawInPage = (_name: string): void => undefined;

/** A phone's client has no address: links reach it as messages do. */
export const pageAddress = (): PageAddress | undefined => undefined;
export const isFramed = (): boolean => false;
export const replaceAddress = (_address: string): void => undefined;

/** Ends the client and starts it anew. */
export const restart = (): void => {
  const begin = async () => {
    // It would outlive the client, and let no other server begin.
    const { getActiveServer } = await import('@dr.pogodin/react-native-static-server');
    await getActiveServer()?.stop();
  };
  begin()
    .catch((error: unknown) => console.warn('The local server goes on', error))
    .then(() => reloadAppAsync('restart'))
    .catch((error: unknown) => console.error('The client does not start anew', error));
};
