import { createContext, type ReactNode, use, useEffect, useLayoutEffect, useMemo, useState } from 'react';
import { useLatest } from '#/platform/useLatest';

interface HeaderAction {
  text: string;
  onPress: () => void;
}

interface Place {
  action?: HeaderAction;
  setAction: (action?: HeaderAction) => void;
  /** What the page shows needs the whole window. */
  isFull?: boolean;
  setFull: (isFull: boolean) => void;
}

const nothing = () => undefined;

export const HeaderContext = createContext<Place>({ setAction: nothing, setFull: nothing });

/** Around a page: its header then follows what the views on the page want of it. */
export function HeaderPlace({ children }: { children: ReactNode }) {
  const [action, setAction] = useState<HeaderAction>();
  const [isFull, setFull] = useState(false);
  const place = useMemo(() => ({ action, setAction, isFull, setFull }), [action, isFull]);
  return <HeaderContext value={place}>{children}</HeaderContext>;
}

/** Puts a button into the header of the page on which a view stands; without a text there is none. */
export function useHeaderAction(text: string | undefined, onPress: () => void): void {
  const { setAction } = use(HeaderContext);
  const latest = useLatest(onPress);
  useEffect(() => {
    if (!text) return;
    setAction({ text, onPress: () => latest.current() });
    return () => setAction(undefined);
  }, [text, setAction]);
}

/** Lets the header of the page reach from edge to edge, as the view below it does. */
export function useFullHeader(isFull: boolean): void {
  const { setFull } = use(HeaderContext);
  useLayoutEffect(() => {
    if (isFull) setFull(true);
  }, [isFull, setFull]);
}
