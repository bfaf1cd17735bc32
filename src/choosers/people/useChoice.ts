import { useMemo, useState } from 'react';
import { type Choice, choiceOf, type Same } from './choice';
import type { Person } from './records';

/** Who is chosen on a page, beginning with those whom the page was opened with. */
export function useChoice(given: readonly Person[] | null | undefined, same: Same): [Choice, typeof setPeople] {
  const [people, setPeople] = useState<readonly Person[]>(() => given ?? []);
  return [useMemo(() => choiceOf(people, same), [people, same]), setPeople];
}
