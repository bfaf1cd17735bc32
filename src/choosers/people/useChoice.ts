import { useMemo, useState } from 'react';
import { type Choice, choiceOf, type Same } from './choice';
import type { Person } from './chooserParams';

/** The chosen people of a page, starting with those from its parameters. */
export function useChoice(given: readonly Person[] | null | undefined, same: Same): [Choice, typeof setPeople] {
  const [people, setPeople] = useState<readonly Person[]>(() => given ?? []);
  return [useMemo(() => choiceOf(people, same), [people, same]), setPeople];
}
