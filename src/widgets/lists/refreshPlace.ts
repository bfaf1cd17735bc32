import { createContext } from 'react';

export interface Refresh {
  refreshing?: boolean;
  onPress: () => void;
}

/**
 * Receives the refresh button of a list in browsers. Without this context, the list shows the button above its rows.
 */
export const RefreshPlace = createContext<((refresh?: Refresh) => void) | undefined>(undefined);
