import { useEffect, useState } from 'react';
import { isTyping } from '#/widgets/inputs/isTyping';
import { isSameViewSince, setNextAppearance } from '#/widgets/touches';
import type { Choices } from './useChoices';

/**
 * Handles a press on a row whose list is still loading: the list opens when it is loaded, unless the user has turned to
 * something else meanwhile or there is nothing to choose. Returns the press handler.
 */
export function usePressWhileLoading(
  state: Choices<unknown>['state'],
  hasChoice: boolean,
  open: () => void,
): () => void {
  const [pressedAt, setPressedAt] = useState<number>();
  // biome-ignore lint/correctness/useExhaustiveDependencies: run when the list is loaded
  useEffect(() => {
    if (pressedAt === undefined || state === 'loading') return;
    setPressedAt(undefined);
    if (state !== 'loaded' || !hasChoice || isTyping() || !isSameViewSince(pressedAt)) return;
    setNextAppearance('automatic');
    open();
  }, [pressedAt, state]);
  return () => setPressedAt(performance.now());
}
