import { useFocusEffect } from '@react-navigation/native';
import { use, useCallback, useEffect, useRef } from 'react';
import { InSight } from '#/widgets/tabs/inSight';

/** Runs when the view appears, and each time the user comes back to its page or to its tab. */
export const useEachVisit = (run: () => void): void => {
  const isInSight = use(InSight);
  const latest = useRef(run);
  useEffect(() => {
    latest.current = run;
  });
  useFocusEffect(
    useCallback(() => {
      if (isInSight) latest.current();
    }, [isInSight]),
  );
};
