import { createContext } from 'react';

interface HomeWindow {
  isFull: boolean;
  setFull?: (enabled: boolean) => void;
}

/** Lets a web module in a tab of the home page use the whole window. Everything around it is then hidden. */
export const FullScreen = createContext<HomeWindow>({ isFull: false });
