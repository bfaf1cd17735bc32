import { useFocusEffect } from '@react-navigation/native';
import { use, useCallback } from 'react';
import { useLatest } from '#/platform/useLatest';
import { InSight } from '#/widgets/tabs/inSight';

/** Calls `run` when the view appears, and each time the user returns to its page or tab. */
export const useEachVisit = (run: () => void): void => {
  const isInSight = use(InSight);
  const latest = useLatest(run);
  useFocusEffect(
    useCallback(() => {
      if (isInSight) latest.current();
    }, [isInSight]),
  );
};
