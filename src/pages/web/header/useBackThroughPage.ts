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
  /** Goes one step back inside the web page. False if there is none. */
  goBack: () => boolean;
  /** Lets the web page decide. False if it does not want to. */
  ask: () => boolean;
  isBackDisabled: () => boolean;
}

/** The actions with which the user leaves. All others, such as the end of the session, must not be stopped. */
const ownWays = ['GO_BACK', 'POP', 'POP_TO', 'POP_TO_TOP'];

/**
 * Going back leads through the web page first, and leaves it only if the page agrees. An iPhone's swipe would leave it
 * at once, so it is disabled while the page is `isHeld`.
 */
export function useBackThroughPage(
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
