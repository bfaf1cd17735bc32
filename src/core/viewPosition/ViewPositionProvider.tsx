/*
 * Keeps the offset of a floating view in React state and a copy of it as JSON in key-value
 * storage. The stored copy is read on mount and whenever dataKey changes; setPosition updates the
 * state first and then writes. Components below the provider reach both through useViewPosition,
 * which throws without a provider.
 */
import { createContext, type ReactNode, use, useCallback, useEffect, useMemo, useState } from 'react';
import { getItem, setItem } from '#/platform/storage/keyValue';
import { logError } from '../log';

/** Offset of a view from its position in the layout. */
export interface ViewPosition {
  x: number;
  y: number;
}

interface PositionStore {
  position: ViewPosition;
  setPosition(position: ViewPosition): Promise<void>;
}

const PositionContext = createContext<PositionStore | undefined>(undefined);

export const useViewPosition = (): PositionStore => {
  const store = use(PositionContext);
  if (!store) throw new Error('useViewPosition must be used within a ViewPositionProvider');
  return store;
};

/** All users of a device share the position. */
export const loadViewPositionKey = (dataKey: string): string => `_rnv-position:${dataKey}`;

const nowhere: ViewPosition = { x: 0, y: 0 };

interface Props {
  dataKey: string;
  /** Used until the user has moved the view. */
  initPosition?: ViewPosition;
  children: ReactNode;
}

/** Remembers where the user has moved a floating view. */
export function ViewPositionProvider({ dataKey, initPosition = nowhere, children }: Props) {
  const [position, show] = useState(initPosition);
  useEffect(() => {
    // Cleared on unmount or a change of dataKey, so that a late answer for the former key is
    // ignored.
    let isOpen = true;
    getItem(loadViewPositionKey(dataKey))
      .then((text) => {
        if (!text || !isOpen) return;
        const { x, y } = JSON.parse(text);
        show({ x, y });
      })
      .catch((error: unknown) => logError('Error loading view position:', error));
    return () => {
      isOpen = false;
    };
  }, [dataKey]);
  const setPosition = useCallback(
    async (next: ViewPosition) => {
      // Shown before it is stored, so the view doesn't wait for storage. A failed write is only
      // logged, and the promise still resolves.
      show(next);
      await setItem(loadViewPositionKey(dataKey), JSON.stringify(next)).catch((error: unknown) =>
        logError('Error saving view position:', error),
      );
    },
    [dataKey],
  );
  const store = useMemo(() => ({ position, setPosition }), [position, setPosition]);
  return <PositionContext value={store}>{children}</PositionContext>;
}
