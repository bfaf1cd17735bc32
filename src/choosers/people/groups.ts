import type { Person } from './records';

/** A firm or organisation, or another title that people stand under. */
export interface PeopleGroup extends Partial<Branch> {
  key: string;
  name: string;
  /** The part that a firm takes in the project; it chooses the picture. */
  unit?: string;
  /** Stands open until the user closes it. */
  open?: boolean;
  /** The title is left out, and what stands below it always open. */
  untitled?: boolean;
  /** More of it comes with an answer of its own, once it is open. */
  ask?: () => Promise<Branch>;
}

/** People and titles that stand side by side. */
export interface Branch {
  groups: readonly PeopleGroup[];
  people: readonly Person[];
}

/** What became of one request for people. */
export interface Answer {
  isLoading?: boolean;
  error?: unknown;
  branch?: Branch;
}

/** By the key of the group that they belong to. */
export type Answers = Readonly<Record<string, Answer>>;

interface Place {
  key: string;
  level: number;
}

/** A row of a picker. */
export type PeopleEntry = Place &
  (
    | { kind: 'group'; group: PeopleGroup; open: boolean }
    | { kind: 'person'; person: Person }
    | { kind: 'answer'; group: PeopleGroup; answer: Answer }
  );

interface View {
  answers?: Answers;
  isOpen?: (group: PeopleGroup) => boolean;
  isShown?: (person: Person) => boolean;
}

const all = () => true;

/** The rows in sight, in their order. */
export function toEntries(branch: Branch, view: View = {}): PeopleEntry[] {
  const { answers = {}, isOpen = all, isShown = all } = view;
  const entries: PeopleEntry[] = [];

  const addBranch = ({ groups, people }: Partial<Branch>, parent: string, level: number) => {
    for (const group of groups ?? []) addGroup(group, level);
    people?.forEach((person, index) => {
      if (isShown(person)) entries.push({ kind: 'person', key: `${parent}/${index}`, level, person });
    });
  };

  const addGroup = (group: PeopleGroup, level: number) => {
    const { untitled = false } = group;
    const open = untitled || isOpen(group);
    if (!untitled) entries.push({ kind: 'group', key: group.key, level, group, open });
    if (!open) return;
    const inside = untitled ? level : level + 1;
    const before = entries.length;
    addBranch(group, `${group.key}:own`, inside);
    const answer = !group.ask ? {} : (answers[group.key] ?? { isLoading: true });
    if (answer.branch) addBranch(answer.branch, group.key, inside);
    const isMissing = answer.isLoading || answer.error || (entries.length === before && !untitled);
    if (isMissing) entries.push({ kind: 'answer', key: `${group.key}:answer`, level: inside, group, answer });
  };

  addBranch(branch, '', 0);
  return entries;
}

/** Everybody in a branch that needs no further answers. */
export const peopleOf = ({ groups, people }: Partial<Branch>): Person[] => [
  ...(groups ?? []).flatMap(peopleOf),
  ...(people ?? []),
];
