import { useFocusEffect } from '@react-navigation/native';
import { useCallback, useEffect, useRef } from 'react';

/** Runs when the view appears, and each time the user comes back to its page. */
export const useEachVisit = (run: () => void): void => {
  const latest = useRef(run);
  useEffect(() => {
    latest.current = run;
  });
  useFocusEffect(useCallback(() => latest.current(), []));
};
