import { createContext } from 'react';

/** Whether the tab around a view is the one that shows. */
export const InSight = createContext(true);
