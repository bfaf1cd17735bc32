import { createContext } from 'react';

interface HomeWindow {
  isFull: boolean;
  setFull?: (enabled: boolean) => void;
}

/** A web module in a tab of the home may ask for the whole window: what stands around it makes room. */
export const FullScreen = createContext<HomeWindow>({ isFull: false });
