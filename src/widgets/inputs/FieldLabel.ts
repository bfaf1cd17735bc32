import { createContext } from 'react';

/** The label drawn beside an input, which names it for screen readers. */
export const FieldLabel = createContext('');
