import { createContext, type ReactNode, use, useEffect, useMemo, useRef, useState } from 'react';

interface HeaderAction {
  text: string;
  onPress: () => void;
}

interface Place {
  action?: HeaderAction;
  setAction: (action?: HeaderAction) => void;
}

export const HeaderActionContext = createContext<Place>({ setAction: () => undefined });

/** Around a page: its header then shows what the views on the page want to have there. */
export function HeaderActionPlace({ children }: { children: ReactNode }) {
  const [action, setAction] = useState<HeaderAction>();
  const place = useMemo(() => ({ action, setAction }), [action]);
  return <HeaderActionContext value={place}>{children}</HeaderActionContext>;
}

/** Puts a button into the header of the page on which a view stands; without a text there is none. */
export function useHeaderAction(text: string | undefined, onPress: () => void): void {
  const { setAction } = use(HeaderActionContext);
  const latest = useRef(onPress);
  useEffect(() => {
    latest.current = onPress;
  });
  useEffect(() => {
    if (!text) return;
    setAction({ text, onPress: () => latest.current() });
    return () => setAction(undefined);
  }, [text, setAction]);
}
