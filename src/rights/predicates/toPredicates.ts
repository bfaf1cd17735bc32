import type { Id } from '#/core/ids';
import { storage } from '#/core/session';
import type { MaybeRights } from '../actionRights';

/** What callers may hand to a predicate. */
interface Given {
  /** Features pass a record here that no rule looks at. */
  ignored: unknown;
  /** None means the current project. */
  project: Id | null;
  /** The kind of a bill. */
  type: string | null;
  /** The state of a bill. */
  state: string | null;
  /** Who made the record. */
  creator: Id | null;
}

/** The module whose rights count, or one for each kind of bill; a kind that is not listed has none. */
type ModuleCode = string | Readonly<Record<string, string>>;

export type RightsTest = (rights: MaybeRights, given: Partial<Given>) => boolean;

/** A rule: whose rights, what they must hold, and what the predicate's arguments mean in their order. */
export type Row = readonly [module: ModuleCode, test: RightsTest, ...places: (keyof Given)[]];

type Arguments<Places extends readonly unknown[]> = {
  [Place in keyof Places]?: Places[Place] extends keyof Given ? Given[Places[Place]] : never;
};

type Predicate<OneRow extends Row> = OneRow extends readonly [ModuleCode, RightsTest, ...infer Places]
  ? (...given: Arguments<Places>) => boolean
  : never;

const toPredicate =
  ([module, test, ...places]: Row, organisation: Id | null) =>
  (...args: unknown[]): boolean => {
    const given: Partial<Given> = Object.fromEntries(places.map((place, index) => [place, args[index]]));
    const code = typeof module === 'string' ? module : module[given.type ?? ''];
    return test(code ? storage.loadAuthority(code, null, given.project ?? organisation) : undefined, given);
  };

/** One function for each row, under the row's name. The organisation counts where no project is given. */
export const toPredicates = <Rows extends Record<string, Row>>(rows: Rows, organisation: Id | null = null) =>
  Object.fromEntries(Object.entries(rows).map(([name, row]) => [name, toPredicate(row, organisation)])) as {
    [Name in keyof Rows]: Predicate<Rows[Name]>;
  };
