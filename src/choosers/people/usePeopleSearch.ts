import { useEffect, useMemo, useState } from 'react';
import { logError } from '#/core/log';
import { findPeople, indexPeople, type PeopleIndex, withSpokenNames } from '#/core/pinyin/peopleSearch';
import type { Person } from './chooserParams';

/** The people who match the typed text. Undefined while the field is empty. */
export function usePeopleSearch(people: readonly Person[], words: string): Person[] | undefined {
  const written = useMemo(() => indexPeople(people), [people]);
  const [complete, setComplete] = useState<PeopleIndex<Person>>();
  useEffect(() => {
    let isWanted = true;
    withSpokenNames(written, () => isWanted).then(
      (index) => isWanted && setComplete(index),
      (error: unknown) => logError('reading spoken names', error),
    );
    return () => {
      isWanted = false;
    };
  }, [written]);
  const index = complete?.people === people ? complete : written;
  return useMemo(() => (words.trim() ? findPeople(index, words) : undefined), [index, words]);
}
