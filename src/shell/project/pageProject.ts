import { useNavigation } from '@react-navigation/native';
import { createContext, useLayoutEffect, useState } from 'react';
import { logError } from '#/core/log';
import { storage } from '#/core/session';

/**
 * How often the user has returned to the page from another project, whose data the page may have shown in the meantime.
 */
export const ProjectReturns = createContext(0);

/**
 * Restores the project in which the page was opened, when the user returns from a message about another project.
 * Returns how often that has happened.
 */
export function usePageProject(): number {
  const navigation = useNavigation();
  const [standThere] = useState(() => storage.rememberVisit());
  const [returns, setReturns] = useState(0);
  // Views on the page load data of the project when it gets the focus. A layout effect subscribes before them.
  useLayoutEffect(
    () =>
      navigation.addListener('focus', () => {
        const before = storage.loadProject();
        standThere();
        if (storage.loadProject() === before) return;
        import('#/rights/prepareProject').then(
          ({ prepareProject }) => prepareProject(),
          (error: unknown) => logError('prepareProject', error),
        );
        setReturns((count) => count + 1);
      }),
    [navigation, standThere],
  );
  return returns;
}
