import { createContext } from 'react';

/** False for a page in a tab. It was not opened from another page, so its header has no back button. */
export const HasBackButton = createContext(true);

/** True for a page below the header of another one, which already shows the page's name. */
export const BelowHeader = createContext(false);
