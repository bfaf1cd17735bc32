import { createContext } from 'react';

export interface Refresh {
  refreshing?: boolean;
  onPress: () => void;
}

/** Takes the button with which a browser's list is loaded anew; a list without such a place draws it above its rows. */
export const RefreshPlace = createContext<((refresh?: Refresh) => void) | undefined>(undefined);
