import type { Id } from '#/core/ids';
import type { Person } from './chooserParams';

export const idOf = ({ userId, id }: Person): Id | undefined => userId ?? id;

/** Whether two records of one user count as the same person. A user may work for several units. */
export type Same = (a: Person, b: Person) => boolean;

export const sameUser: Same = () => true;

const isSameIfKnown = (a: Id | null | undefined, b: Id | null | undefined) => !a || !b || String(a) === String(b);

/** The records differ only if both name a unit and the units are different. */
export const sameUnit: Same = (a, b) =>
  isSameIfKnown(a.deptId, b.deptId) && isSameIfKnown(a.coperationCorpId, b.coperationCorpId);

/** The chosen people, independent of the records that the list currently shows. */
export interface Choice {
  people: readonly Person[];
  /** Finds the chosen record for a person. */
  find: (person: Person) => Person | undefined;
}

export function choiceOf(people: readonly Person[], same: Same): Choice {
  const byId = new Map<string, Person[]>();
  for (const person of people) {
    const id = String(idOf(person));
    const known = byId.get(id);
    if (known) known.push(person);
    else byId.set(id, [person]);
  }
  return { people, find: (person) => byId.get(String(idOf(person)))?.find((one) => same(one, person)) };
}

/** All chosen people: first those in the list, with the list's records and in its order, then the others. */
export function inListOrder({ people, find }: Choice, listed: readonly Person[]): Person[] {
  const others = new Set(people);
  const found = listed.filter((person) => {
    const chosen = find(person);
    return chosen && others.delete(chosen);
  });
  return [...found, ...others];
}
