import { useEffect, useMemo, useState } from 'react';
import { logError } from '#/core/log';
import { findPeople, indexPeople, loadSpelling, type Spell } from '#/core/peopleSearch';
import type { Person } from './records';

/** Those who match what has been typed; nothing while the field is empty. */
export function usePeopleSearch(people: readonly Person[], words: string): Person[] | undefined {
  const [spell, setSpell] = useState<Spell>();
  useEffect(() => {
    // Without it names are still found as they are written.
    loadSpelling().then(
      (loaded) => setSpell(() => loaded),
      (error: unknown) => logError('loading spoken names', error),
    );
  }, []);
  const index = useMemo(() => indexPeople(people, spell), [people, spell]);
  return useMemo(() => (words.trim() ? findPeople(index, words) : undefined), [index, words]);
}
