import { useEffect, useLayoutEffect } from 'react';
import { useLatest } from '#/platform/useLatest';
import { useBackKey } from '#/widgets/tabs/useBackKey';

interface RemovalEvent {
  data: { action: { type: string } };
  preventDefault(): void;
}

export interface LeavingNavigation {
  isFocused?(): boolean;
  setOptions?(options: { gestureEnabled?: boolean }): void;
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

/**
 * Back leads through the web page first, and out of it only if the page agrees. An iPhone's swipe from the edge knows only
 * the way out: it rests while the page is `isHeld`.
 */
export function useLeaving(
  navigation: LeavingNavigation,
  { goBack, ask, isBackDisabled }: Ways,
  isHeld: boolean,
): void {
  useLayoutEffect(() => navigation.setOptions?.({ gestureEnabled: isHeld ? false : undefined }), [navigation, isHeld]);
  useBackKey(navigation, () => isBackDisabled() || goBack() || ask());
  const latest = useLatest(ask);
  useEffect(
    () =>
      navigation.addListener?.('beforeRemove', (event) => {
        if (ownWays.includes(event.data.action.type) && latest.current()) event.preventDefault();
      }),
    [navigation],
  );
}
