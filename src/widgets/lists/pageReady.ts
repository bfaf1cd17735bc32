import { createContext } from 'react';

/**
 * Returns what the records of a page must wait for before they show, such as the user's rights, or undefined. Called with
 * each load.
 */
export const PageReady = createContext<() => Promise<unknown> | undefined>(() => undefined);
