import type { Id } from '#/core/ids';
import {
  type ConstructionLog,
  editConstructionLog,
  getConstructionLogDetailInfo,
} from '#/services/siteRecords/constructionLogs';
import { RequestError } from '#/transport/request';

type Changes = Partial<ConstructionLog>;
type Name = keyof ConstructionLog;

/** What of the changes holds where others have changed the same; nothing if the user would rather not save. */
export type Settle = (
  now: ConstructionLog,
  mine: Changes,
  contested: readonly Name[],
  opened: ConstructionLog,
) => Promise<Changes | undefined>;

/** What a value comes down to, however the server writes it. */
const text = (value: unknown) => String(Object(value).id ?? value ?? '');

const MAX_TRIES = 5;

/**
 * Lays what the user has changed since he opened the log over the log as it is now, so that nobody undoes what others
 * wrote meanwhile. Answers the log as it is then, or nothing if it was not saved.
 */
export async function saveLog(
  projectId: Id,
  opened: ConstructionLog,
  entered: Changes,
  settle: Settle,
): Promise<ConstructionLog | undefined> {
  const names = (Object.keys(entered) as Name[]).filter((name) => text(entered[name]) !== text(opened[name]));
  const mine = Object.fromEntries(names.map((name) => [name, entered[name]])) as Changes;
  for (let tries = 1; ; tries += 1) {
    const now = await getConstructionLogDetailInfo({ projectId, logId: opened.id });
    const contested = names.filter(
      // Only whoever makes a log says of which day it is; the server names that day in another way.
      (name) => name !== 'recordDate' && ![text(opened[name]), text(mine[name])].includes(text(now[name])),
    );
    const changes = contested.length ? await settle(now, mine, contested, opened) : mine;
    if (!changes) return undefined;
    const props = { ...now, ...changes };
    try {
      await editConstructionLog({ projectId, id: opened.id, props });
      return props;
    } catch (error) {
      // Somebody was faster by a moment.
      const isOutdated = error instanceof RequestError && error.response?.status === 409;
      if (!isOutdated || tries === MAX_TRIES) throw error;
    }
  }
}

const linesOf = (value: unknown) =>
  String(value ?? '')
    .split('\n')
    .filter(Boolean);

/** Keeps what either has written: the lines that the others lack follow theirs. What either has taken away goes. */
export const keepBoth: Settle = async (now, mine, contested, opened) => {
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
