import { createContext } from 'react';

/** False for a page that stands in a tab: it was not opened, so its header has no back item. */
export const WayBack = createContext(true);

/** True for a page that stands below the header of another one, which names it already. */
export const BelowHeader = createContext(false);
