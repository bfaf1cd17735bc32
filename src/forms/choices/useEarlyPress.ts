import { useEffect, useState } from 'react';
import { isTyping } from '#/widgets/inputs/isTyping';
import { comesNext, isSameSightSince } from '#/widgets/touches';
import type { Choices } from './useChoices';

/**
 * For a press on a row whose list is still on its way: opens the list as soon as it is there, unless the user has turned
 * to something else, or nothing is left to choose. Answers what takes the press.
 */
export function useEarlyPress(state: Choices<unknown>['state'], hasChoice: boolean, open: () => void): () => void {
  const [pressedAt, setPressedAt] = useState<number>();
  // biome-ignore lint/correctness/useExhaustiveDependencies: the arrival of the list decides
  useEffect(() => {
    if (pressedAt === undefined || state === 'loading') return;
    setPressedAt(undefined);
    if (state !== 'loaded' || !hasChoice || isTyping() || !isSameSightSince(pressedAt)) return;
    comesNext('byItself');
    open();
  }, [pressedAt, state]);
  return () => setPressedAt(performance.now());
}
