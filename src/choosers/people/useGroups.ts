import { useCallback, useState } from 'react';
import type { PeopleGroup } from './groups';

/** Which groups are open. Each keeps its initial state until the user changes it. */
export function useGroups(): [isOpen: (group: PeopleGroup) => boolean, toggle: (group: PeopleGroup) => void] {
  const [turned, setTurned] = useState<ReadonlySet<string>>(new Set());
  const isOpen = useCallback(({ key, open = false }: PeopleGroup) => turned.has(key) !== open, [turned]);
  const toggle = useCallback(
    ({ key }: PeopleGroup) =>
      setTurned((before) => {
        const after = new Set(before);
        if (!after.delete(key)) after.add(key);
        return after;
      }),
    [],
  );
  return [isOpen, toggle];
}
