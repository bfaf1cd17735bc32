import { useNavigation } from '@react-navigation/native';
import { createContext, useLayoutEffect, useState } from 'react';
import { storage } from '#/core/session';
import { prepareProject } from '#/rights/prepareProject';

/** How often the user has come back to the page from another project, whose data it may have shown meanwhile. */
export const ProjectReturns = createContext(0);

/**
 * Keeps a page in the project in which it was opened: whoever comes back to it from the message of another one stands there
 * again. Returns how often that has happened.
 */
export function usePageProject(): number {
  const navigation = useNavigation();
  const [standThere] = useState(() => storage.rememberVisit());
  const [returns, setReturns] = useState(0);
  // Views on the page also hear that it is back, and load what belongs to the project. A layout effect hears it first.
  useLayoutEffect(
    () =>
      navigation.addListener('focus', () => {
        const before = storage.loadProject();
        standThere();
        if (storage.loadProject() === before) return;
        void prepareProject();
        setReturns((count) => count + 1);
      }),
    [navigation, standThere],
  );
  return returns;
}
