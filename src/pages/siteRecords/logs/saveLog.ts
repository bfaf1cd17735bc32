import type { Id } from '#/core/ids';
import {
  type ConstructionLog,
  editConstructionLog,
  getConstructionLogDetailInfo,
} from '#/services/siteRecords/constructionLogs';
import { presentUser } from '#/services/tenant/place';
import { isUndecided, RequestError } from '#/transport/RequestError';

type Changes = Partial<ConstructionLog>;
type Name = keyof ConstructionLog;

/** Decides which changes to save if others have changed the same fields. Undefined if the user decides not to save. */
export type Settle = (
  now: ConstructionLog,
  mine: Changes,
  contested: readonly Name[],
  opened: ConstructionLog,
) => Promise<Changes | undefined>;

/** A text to compare values, whatever form the server gives them. */
const text = (value: unknown) => String(Object(value).id ?? value ?? '');

const MAX_TRIES = 5;

/** The log before and after a change to which there was no reply. The server may have made the change. */
interface Unanswered {
  before: ConstructionLog;
  after: ConstructionLog;
}

/** By the log that the user has opened. */
const unanswered = new WeakMap<ConstructionLog, readonly Unanswered[]>();

/** Takes back the user's own earlier tries, which would otherwise count as changes of others. */
const withoutTries = (now: ConstructionLog, entered: Changes, tries: readonly Unanswered[]): ConstructionLog => {
  const fields = (Object.keys(entered) as Name[]).map((name) => {
    const own = tries.find(({ after }) => text(after[name]) === text(now[name]));
    return [name, own ? (own.before[name] ?? null) : now[name]];
  });
  return { ...now, ...Object.fromEntries(fields) };
};

/**
 * Applies the user's changes to the current version of the log, so that the changes of others are not undone. Returns
 * the saved log, or undefined if it was not saved.
 */
export async function saveLog(
  projectId: Id,
  opened: ConstructionLog,
  entered: Changes,
  settle: Settle,
): Promise<ConstructionLog | undefined> {
  const user = presentUser();
  const earlier = unanswered.get(opened) ?? [];
  const names = (Object.keys(entered) as Name[]).filter((name) => text(entered[name]) !== text(opened[name]));
  const mine = Object.fromEntries(names.map((name) => [name, entered[name]])) as Changes;
  for (let tries = 1; ; tries += 1) {
    const stored = await getConstructionLogDetailInfo({ projectId, logId: opened.id });
    const now = withoutTries(stored, entered, earlier);
    const contested = names.filter(
      // Only the author of a log sets its date, and the server returns it in another format.
      (name) => name !== 'recordDate' && ![text(opened[name]), text(mine[name])].includes(text(now[name])),
    );
    const changes = contested.length ? await settle(now, mine, contested, opened) : mine;
    if (!changes) return undefined;
    const props = { ...now, ...changes };
    user.check();
    try {
      await editConstructionLog({ projectId, id: opened.id, props });
      return props;
    } catch (error) {
      if (isUndecided(error)) unanswered.set(opened, [...earlier, { before: now, after: props }]);
      // Another user has saved the log a moment earlier.
      const isOutdated = error instanceof RequestError && error.response?.status === 409;
      if (!isOutdated || tries === MAX_TRIES) throw error;
    }
  }
}

const linesOf = (value: unknown) =>
  String(value ?? '')
    .split('\n')
    .filter(Boolean);

/** Keeps the new lines of both users, the others' first. Lines that either of them has removed are dropped. */
export const mergeLines: Settle = async (now, mine, contested, opened) => {
  const merged = contested.map((name) => {
    const [before, theirs, own] = [opened, now, mine].map((log) => linesOf(log[name])) as [
      string[],
      string[],
      string[],
    ];
    const kept = theirs.filter((line) => own.includes(line) || !before.includes(line));
    const added = own.filter((line) => !theirs.includes(line) && !before.includes(line));
    return [name, [...kept, ...added].join('\n')];
  });
  return { ...mine, ...Object.fromEntries(merged) };
};
