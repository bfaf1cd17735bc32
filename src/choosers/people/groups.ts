import type { Person } from './chooserParams';

/** A firm, an organisation or another title with people below it. */
export interface PeopleGroup extends Partial<Branch> {
  key: string;
  name: string;
  /** The role of a firm in the project, which selects the icon. */
  unit?: string;
  /** Open at first. */
  open?: boolean;
  /** The title is hidden, and its content is always open. */
  untitled?: boolean;
  /** Loads further content when the group is opened. */
  ask?: () => Promise<Branch>;
}

/** People and groups on the same level. */
export interface Branch {
  groups: readonly PeopleGroup[];
  people: readonly Person[];
}

/** State of a request for people. */
export interface Answer {
  isLoading?: boolean;
  error?: unknown;
  branch?: Branch;
}

/** By the key of the group. */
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

/** The visible rows, in order. */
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

/** All people in a branch that are already loaded. */
export const peopleOf = ({ groups, people }: Partial<Branch>): Person[] => [
  ...(groups ?? []).flatMap(peopleOf),
  ...(people ?? []),
];
