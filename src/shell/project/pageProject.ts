import { useNavigation } from '@react-navigation/native';
import { createContext, useLayoutEffect, useState } from 'react';
import { logError } from '#/core/log';
import { storage } from '#/core/session';
import { on } from '#/platform/events';
import { VISIT_CHANGED } from '#/platform/inOwnProject';

/**
 * How often the user has returned to the page from another project, whose data the page may have shown in the meantime.
 */
export const ProjectReturns = createContext(0);

/**
 * Restores the project in which the page was opened, when the user returns from a message about another project.
 * Returns how often that has happened, and whether the page's project is the current one.
 */
export function usePageProject(): { returns: number; isCurrent: boolean } {
  const navigation = useNavigation();
  const [standThere] = useState(() => storage.rememberVisit());
  const [returns, setReturns] = useState(0);
  const [isCurrent, setCurrent] = useState(true);
  // Views on the page load data of the project when it gets the focus. A layout effect subscribes before them.
  useLayoutEffect(() => {
    const stopFocus = navigation.addListener('focus', () => {
      const before = storage.loadProject();
      standThere();
      if (storage.loadProject() === before) return;
      import('#/rights/prepareProject').then(
        ({ prepareProject }) => prepareProject(),
        (error: unknown) => logError('prepareProject', error),
      );
      setReturns((count) => count + 1);
    });
    const compare = () => {
      const now = storage.loadProject();
      const goBack = storage.rememberVisit();
      standThere();
      setCurrent(storage.loadProject() === now);
      goBack();
    };
    // Another page has opened or closed.
    const stopState = navigation.addListener('state', compare);
    const stopVisit = on(VISIT_CHANGED, compare);
    return () => {
      stopFocus();
      stopState();
      stopVisit();
    };
  }, [navigation, standThere]);
  return { returns, isCurrent };
}
