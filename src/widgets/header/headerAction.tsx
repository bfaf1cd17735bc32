import { createContext, type ReactNode, use, useCallback, useEffect, useLayoutEffect, useMemo, useState } from 'react';
import { useLatest } from '#/platform/useLatest';

interface HeaderAction {
  text: string;
  onPress: () => void;
}

interface Place {
  action?: HeaderAction;
  /** The result takes it away again. */
  addAction: (action: HeaderAction) => () => void;
  /** What the page shows needs the whole window. */
  isFull?: boolean;
  setFull: (isFull: boolean) => void;
}

const nothing = () => undefined;

export const HeaderContext = createContext<Place>({ addAction: () => nothing, setFull: nothing });

/** Around a page: its header then follows what the views on the page want of it. */
export function HeaderPlace({ children }: { children: ReactNode }) {
  const [actions, setActions] = useState<readonly HeaderAction[]>([]);
  const [isFull, setFull] = useState(false);
  const addAction = useCallback((action: HeaderAction) => {
    setActions((others) => [...others, action]);
    return () => setActions((all) => all.filter((one) => one !== action));
  }, []);
  // There is room for one; when its view goes, that of another comes back.
  const action = actions.at(-1);
  const place = useMemo(() => ({ action, addAction, isFull, setFull }), [action, addAction, isFull]);
  return <HeaderContext value={place}>{children}</HeaderContext>;
}

/** Puts a button into the header of the page on which a view stands; without a text there is none. */
export function useHeaderAction(text: string | undefined, onPress: () => void): void {
  const { addAction } = use(HeaderContext);
  const latest = useLatest(onPress);
  useEffect(() => (text ? addAction({ text, onPress: () => latest.current() }) : undefined), [text, addAction]);
}

/** Lets the header of the page reach from edge to edge, as the view below it does. */
export function useFullHeader(isFull: boolean): void {
  const { setFull } = use(HeaderContext);
  useLayoutEffect(() => {
    if (isFull) setFull(true);
  }, [isFull, setFull]);
}
