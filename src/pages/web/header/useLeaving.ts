import { useEffect, useRef } from 'react';
import { onBack } from '#/platform/shell';

interface RemovalEvent {
  data: { action: { type: string } };
  preventDefault(): void;
}

export interface LeavingNavigation {
  isFocused?(): boolean;
  addListener?(event: 'beforeRemove', listener: (event: RemovalEvent) => void): () => void;
}

interface Ways {
  /** One step back inside the web page; false at its beginning. */
  goBack: () => boolean;
  /** Lets the web page decide; false when it does not want to. */
  ask: () => boolean;
  isBackDisabled: () => boolean;
}

/** The ways in which the user himself leaves. All others, such as the end of the login, are not held up. */
const ownWays = ['GO_BACK', 'POP', 'POP_TO', 'POP_TO_TOP'];

/** Back leads through the web page first, and out of it only if the page agrees. */
export function useLeaving(navigation: LeavingNavigation, ways: Ways): void {
  const latest = useRef(ways);
  useEffect(() => {
    latest.current = ways;
  });
  useEffect(() => {
    const ends = [
      onBack(() => {
        const { goBack, ask, isBackDisabled } = latest.current;
        return (navigation.isFocused?.() ?? false) && (isBackDisabled() || goBack() || ask());
      }),
      navigation.addListener?.('beforeRemove', (event) => {
        if (ownWays.includes(event.data.action.type) && latest.current.ask()) event.preventDefault();
      }),
    ];
    return () => {
      for (const end of ends) end?.();
    };
  }, [navigation]);
}
