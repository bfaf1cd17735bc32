import { useFocusEffect } from '@react-navigation/native';
import { use, useCallback } from 'react';
import { useLatest } from '#/platform/useLatest';
import { InSight } from '#/widgets/tabs/inSight';

/** Runs when the view appears, and each time the user comes back to its page or to its tab. */
export const useEachVisit = (run: () => void): void => {
  const isInSight = use(InSight);
  const latest = useLatest(run);
  useFocusEffect(
    useCallback(() => {
      if (isInSight) latest.current();
    }, [isInSight]),
  );
};
