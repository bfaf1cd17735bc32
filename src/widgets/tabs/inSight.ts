import { createContext } from 'react';

/** True if all tabs around a view are visible. */
export const InSight = createContext(true);
