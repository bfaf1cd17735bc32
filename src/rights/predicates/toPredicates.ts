import type { Id } from '#/core/ids';
import { storage } from '#/core/session';
import type { MaybeRights } from '../actionRights';

/** The arguments that a predicate can take. */
interface Given {
  /** Features pass a record here that no predicate uses. */
  ignored: unknown;
  /** Null means the current project. */
  project: Id | null;
  /** The type of a bill. */
  type: string | null;
  /** The state of a bill. */
  state: string | null;
  /** Who created the record. */
  creator: Id | null;
}

/** The module that grants the rights, or one for each type of bill. Types that are not listed have no rights. */
type ModuleCode = string | Readonly<Record<string, string>>;

export type RightsTest = (rights: MaybeRights, given: Partial<Given>) => boolean;

/** A rule: the module that grants the rights, the test for them, and the meaning of the predicate's arguments. */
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

/** Creates a function for each row, under the row's name. `organisation` is used if no project is passed. */
export const toPredicates = <Rows extends Record<string, Row>>(rows: Rows, organisation: Id | null = null) =>
  Object.fromEntries(Object.entries(rows).map(([name, row]) => [name, toPredicate(row, organisation)])) as {
    [Name in keyof Rows]: Predicate<Rows[Name]>;
  };
