import { createContext } from 'react';

/** The visible label of an input, used as its accessible name. */
export const FieldLabel = createContext('');
