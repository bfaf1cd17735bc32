import { useNavigation } from '@react-navigation/native';
import { use, useLayoutEffect } from 'react';
import { useLatest } from '#/platform/useLatest';
import { HeaderContext } from '../header/headerAction';
import { InSight } from './inSight';
import { useBackKey } from './useBackKey';

/**
 * For a view that opens folders or other levels without a page for each: every way back calls `goUp` instead of closing
 * the page. At the top, `goUp` is undefined. An iPhone's swipe would close the page, so it is disabled below the top.
 */
export function useGoUp(goUp: (() => void) | undefined): void {
  const page = useNavigation();
  const { backButton } = use(HeaderContext);
  const isBelowTop = use(InSight) && !!goUp;
  const latest = useLatest(goUp);
  useBackKey(page, () => {
    goUp?.();
    return !!goUp;
  });
  useLayoutEffect(() => {
    if (!isBelowTop) return;
    backButton.current = () => latest.current?.();
    page.setOptions({ gestureEnabled: false });
    return () => {
      backButton.current = undefined;
      page.setOptions({ gestureEnabled: undefined });
    };
  }, [backButton, page, isBelowTop]);
}
