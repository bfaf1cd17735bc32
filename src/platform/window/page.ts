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
export const replaceAddress = (_address: string): void => undefined;

/** Ends the client and starts it anew. */
export const restart = (): void => {
  reloadAppAsync('restart').catch((error: unknown) => console.error('The client does not start anew', error));
};
