import {
  createContext,
  type ReactNode,
  type RefObject,
  use,
  useCallback,
  useEffect,
  useLayoutEffect,
  useMemo,
  useRef,
  useState,
} from 'react';
import { useLatest } from '#/platform/useLatest';

interface HeaderAction {
  text: string;
  onPress: () => void;
}

interface Place {
  action?: HeaderAction;
  /** Returns a function that removes the action. */
  addAction: (action: HeaderAction) => () => void;
  /** The content needs the full width of the window. */
  isFull?: boolean;
  setFull: (isFull: boolean) => void;
  /** What the back button does instead of closing the page. */
  backButton: RefObject<(() => void) | undefined>;
}

const nothing = () => undefined;

export const HeaderContext = createContext<Place>({
  addAction: () => nothing,
  setFull: nothing,
  backButton: { current: undefined },
});

/** Provides a page's header with the settings of the views on that page. */
export function HeaderPlace({ children }: { children: ReactNode }) {
  const [actions, setActions] = useState<readonly HeaderAction[]>([]);
  const [isFull, setFull] = useState(false);
  const backButton = useRef<() => void>(undefined);
  const addAction = useCallback((action: HeaderAction) => {
    setActions((others) => [...others, action]);
    return () => setActions((all) => all.filter((one) => one !== action));
  }, []);
  // The header shows one action. When its view unmounts, the previous action returns.
  const action = actions.at(-1);
  const place = useMemo(() => ({ action, addAction, isFull, setFull, backButton }), [action, addAction, isFull]);
  return <HeaderContext value={place}>{children}</HeaderContext>;
}

/** Adds a button to the header of the current page. Without a text, there is none. */
export function useHeaderAction(text: string | undefined, onPress: () => void): void {
  const { addAction } = use(HeaderContext);
  const latest = useLatest(onPress);
  useEffect(() => (text ? addAction({ text, onPress: () => latest.current() }) : undefined), [text, addAction]);
}

/** Extends the page's header to the full width of the window, like the view below it. */
export function useFullHeader(isFull: boolean): void {
  const { setFull } = use(HeaderContext);
  useLayoutEffect(() => {
    if (isFull) setFull(true);
  }, [isFull, setFull]);
}
