import { createContext } from 'react';

/** False while another project is open above the page, because its records would load in place of the page's own. */
export const InOwnProject = createContext(true);
