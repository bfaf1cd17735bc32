/*
 * Keeps the construction logs of a project, with their entries stored inside each log. The state
 * that counts is worked out from the approval tasks pointing at a log, both for display and before
 * a change. Changes to a log and to its entries pass through the same lock, while the version
 * number covers the fields of the log itself.
 */
import type { Context } from '../../context';
import { type ConstructionLog, constructionLogs, type LogEntry } from '../../data/siteRecords/constructionLogs';
import { need, removeAll, save, toPage } from '../../recordLists';
import { Refusal } from '../../refusal';
import { del, get, post, put } from '../../router';
import { toTime, within } from '../../siteDays';
import { tasks } from '../../tasks/seeds';

const target = 'Tellan_Construction_Log';
/**
 * Tasks carry this text as their targetType, while the rights use the shorter one above.
 */
const startPos = 'Tellan_Construction_Log_For_Mobile';

/** The state of a log is that of its latest approval. */
function stateOf(context: Context, { id, state }: ConstructionLog): ConstructionLog['state'] {
  // Both ids are compared as text, so a number and its text form match.
  const about = context
    .ofProject(tasks)
    .filter(({ targetType, targetId }) => targetType === startPos && String(targetId) === String(id));
  // The last task in list order counts as the latest, so this depends on tasks being kept in the
  // order they were added.
  const last = about.at(-1)?.state;
  // Without a task the stored state holds, which is UNAPPROVED after create. ENDED becomes PASSED,
  // REJECTED and STOP become REJECTED, and whatever else means that the approval is still running.
  if (!last) return state;
  if (last === 'ENDED') return 'PASSED';
  return last === 'REJECTED' || last === 'STOP' ? 'REJECTED' : 'PROCESSING';
}

const shown = (context: Context, log: ConstructionLog) => {
  // Entries are left out here and have their own route.
  const { entries, ...rest } = log;
  return { ...rest, state: stateOf(context, log) };
};

const logOf = (context: Context) => need(context.ofProject(constructionLogs), context.param('id'));

function list(context: Context) {
  // Logs with the same recordDate are ordered by id, the higher one first.
  const wanted = context
    .ofProject(constructionLogs)
    .filter(({ recordDate }) => within(context, recordDate))
    .sort((a, b) => b.recordDate - a.recordDate || b.id - a.id);
  const page = toPage(context, wanted);
  return { ...page, content: page.content.map((log) => shown(context, log)) };
}

function create(context: Context) {
  context.mustHold(target, 'ModifyAll');
  const body = context.body<ConstructionLog>('recordDate');
  // The fields after body win, so a request cannot choose its own id, state, version or entries.
  const log: ConstructionLog = {
    ...body,
    recordDate: toTime(body.recordDate),
    segmentInfo: body.segmentInfo ?? null,
    id: context.newId(),
    projectId: context.param('projectId'),
    state: 'UNAPPROVED',
    version: 1,
    createTime: Date.now(),
    creatorId: Number(context.member.id),
    creatorName: context.user.name,
    entries: [],
  };
  return { id: save(context.state.of(constructionLogs), log).id };
}

/** The log, if it can still be changed. It is locked during an approval and afterwards. */
function openLog(context: Context) {
  context.mustHold(target, 'ModifyAll');
  const log = logOf(context);
  // Uses the derived state, since the stored one is not updated by an approval here. Unapproved
  // and rejected logs stay open.
  if (['PROCESSING', 'PASSED'].includes(stateOf(context, log))) throw new Refusal(400, '日志已提交审批，无法修改');
  return log;
}

function change(context: Context) {
  const log = openLog(context);
  // Takes state and entries out of the body, so that the assignment below cannot overwrite them.
  const { state, entries, ...body } = context.body<ConstructionLog>('recordDate');
  // If the log is at version 3, a body with version 2 is refused; one with version 3 is saved and
  // makes it 4. A body without a version skips this comparison.
  if (body.version !== undefined && body.version !== log.version) throw new Refusal(409, '日志已被他人修改');
  const fixed = { id: log.id, projectId: log.projectId, creatorId: log.creatorId, createTime: log.createTime };
  // fixed comes after body to restore the identity of the log, whatever the request contained.
  Object.assign(log, body, fixed, { recordDate: toTime(body.recordDate), version: log.version + 1 });
  return { id: log.id };
}

function remove(context: Context) {
  context.mustHold(target, 'DeleteAll');
  // logOf finds the log within the project first, because the list it is removed from holds the
  // logs of all projects.
  removeAll(context.state.of(constructionLogs), String(logOf(context).id));
  return {};
}

const entryOf = (context: Context) => context.body<LogEntry>('description', 'specialityCode');

function addEntry(context: Context) {
  const log = openLog(context);
  const entry = {
    ...entryOf(context),
    id: context.newId(),
    creatorName: context.user.name,
    createTime: Date.now(),
  };
  return { id: save(log.entries, entry).id };
}

function changeEntry(context: Context) {
  const entry = need(openLog(context).entries, context.param('entryId'));
  const { description, specialityCode, specialityName, files } = entryOf(context);
  // Copies just these four fields, so id, creator and creation time survive. A form has to send
  // all four, as a missing one is set to undefined.
  Object.assign(entry, { description, specialityCode, specialityName, files });
  return { id: entry.id };
}

const path = '/construction-log/:projectId/logs';

export const routes = [
  get(path, list),
  get(`${path}/:id`, (context) => shown(context, logOf(context))),
  get(`${path}/:id/problems`, (context) => toPage(context, [...logOf(context).entries])),
  post(path, create),
  put(`${path}/:id`, change),
  del(`${path}/:id`, remove),
  post(`${path}/:id/problems`, addEntry),
  put(`${path}/:id/problems/:entryId`, changeEntry),
];
