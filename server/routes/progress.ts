/*
 * Keeps reports about work on floors and derives summaries from them. A floor has no stored state:
 * `latestReports` picks the newest report for each floor and type of work, and the summaries and
 * `fill` go by that. Both ways of reporting save through `keepReport`, but `fill` first refuses
 * work that is already finished. Deleting the newest report therefore makes the one before it
 * count again.
 */
import type { Context } from '../context';
import { type ProgressFloor, type ProgressRecord, progressFloors, progressRecords, stages } from '../data/progress';
import { need, removeAll, save, toPage } from '../recordLists';
import { Refusal } from '../refusal';
import { del, get, post } from '../router';
import { page } from './webPages';

const records = (context: Context) => context.ofProject(progressRecords);

const list = (context: Context) => {
  // A missing parameter lets every report pass, and ids are compared as text with the
  // comma-separated values.
  const isAsked = (key: string, value: unknown) =>
    !context.query(key) || context.query(key).split(',').includes(String(value));
  // A day is read as local midnight, and `none` stands in when the parameter is missing. The
  // defaults 0 and infinity leave that side of the range open.
  const day = (key: string, none: number) => (context.query(key) ? Date.parse(`${context.query(key)}T00:00`) : none);
  const [from, until] = [day('startDate', 0), day('endDate', Number.POSITIVE_INFINITY)];
  const shown = records(context)
    .filter(({ createTime }) => createTime >= from && createTime < until)
    .filter((one) => isAsked('floorIds', one.floorId) && isAsked('inspectionTypeIds', one.inspectionTypeId))
    .filter((one) => isAsked('creatorIds', one.creatorId) && isAsked('states', one.state))
    .sort((a, b) => b.createTime - a.createTime);
  return toPage(context, shown, 10);
};

/** Returns a function that finds the latest report for a floor and a type of work. */
export const latestReports = (context: Context) => {
  const keyOf = (floorId: number, typeId: number) => `${floorId}-${typeId}`;
  const found = new Map<string, ProgressRecord>();
  // The index is built once per call and does not see reports saved later, so it must be made anew
  // for each request.
  for (const one of records(context)) {
    const key = keyOf(one.floorId, one.inspectionTypeId);
    const known = found.get(key);
    // With equal times the report further down the list wins.
    if (!known || known.createTime <= one.createTime) found.set(key, one);
  }
  return (floorId: number, typeId: number) => found.get(keyOf(floorId, typeId));
};

/** The state of each floor for one type of work. */
function stageSummary(context: Context) {
  const type = need(stages, context.query('inspectionTypeId'));
  const reportOn = latestReports(context);
  return context.ofProject(progressFloors).map((floor) => {
    // A floor without a report for this type counts as `UNSTARTED` and has no time.
    const last = reportOn(floor.floorId, type.id);
    return { ...floor, state: last?.state ?? 'UNSTARTED', lock: null, createTime: last?.createTime };
  });
}

/** The last finished work on each floor. */
function floorSummary(context: Context) {
  const reportOn = latestReports(context);
  // Just the newest report per type counts, so work that was finished and then reported in another
  // state drops out. The empty array makes `flatMap` skip types without a report.
  const reached = (floor: ProgressFloor) =>
    stages.flatMap(({ id }) => reportOn(floor.floorId, id) ?? []).filter(({ state }) => state === 'FINISHED');
  // The position in this list ranks the types of work, and the highest rank is shown. With 22 and
  // 11 finished the ranks are 1 and 2, so the floor shows 11. An id that is not listed ranks
  // lowest.
  const order = [21, 22, 11, 12];
  const data = context.ofProject(progressFloors).map((floor) => {
    const last = reached(floor)
      .sort((a, b) => order.indexOf(a.inspectionTypeId) - order.indexOf(b.inspectionTypeId))
      .at(-1);
    const { inspectionTypeId, inspectionTypeName, state, createTime } = last ?? { state: 'UNSTARTED' };
    return { ...floor, inspectionTypeId, inspectionTypeName, state, createTime, lock: null };
  });
  return { data };
}

/** A building with all types of work in a stage. */
function buildingSummary(context: Context) {
  const stage = need(stages, context.query('inspectionStageId'));
  // `stages` holds stages and types of work together, and a type points to its stage through
  // `parentId`.
  const types = stages.filter(({ parentId }) => parentId === stage.id);
  const floors = context
    .ofProject(progressFloors)
    .filter(({ buildingId }) => String(buildingId) === context.query('buildingId'));
  const reportOn = latestReports(context);
  // A building without floors gives an empty name and empty lists, not an error. `records` has no
  // entry where a floor lacks a report for a type.
  return {
    buildingName: floors[0]?.buildingName ?? '',
    types: types.map(({ id, name }) => ({ id, name })),
    floors: floors.map(({ floorId: id, floorName: name }) => ({ id, name })),
    records: floors.flatMap(({ floorId }) => types.flatMap(({ id }) => reportOn(floorId, id) ?? [])),
  };
}

type Report = Pick<ProgressRecord, 'floorId' | 'inspectionTypeId' | 'inspectionTypeName' | 'state'> &
  Partial<ProgressRecord>;

/** Saves a report about a floor. */
export function keepReport(context: Context, report: Report) {
  // Floors are identified by `floorId`, so copies with an `id` are made for the search by `need`.
  const floor = need(
    context.ofProject(progressFloors).map((one) => ({ ...one, id: one.floorId })),
    report.floorId,
  );
  const now = Date.now();
  // Order matters here: the report may replace the defaults above it, while the members below it
  // overwrite what was sent, including the creator and the names of the floor and building.
  const made: ProgressRecord = {
    description: '',
    files: [],
    notificationUsers: [],
    ...report,
    buildingId: floor.buildingId,
    buildingName: floor.buildingName,
    floorName: floor.floorName,
    id: context.newId(),
    projectId: context.param('projectId'),
    creatorId: Number(context.member.id),
    creatorName: context.user.name,
    createTime: now,
    updateTime: now,
  };
  return { id: save(context.state.of(progressRecords), made).id };
}

const create = (context: Context) =>
  keepReport(context, context.body<ProgressRecord>('description', 'state', 'inspectionTypeId', 'floorId'));

function fill(context: Context) {
  const report = context.body<ProgressRecord>('floorId', 'inspectionTypeId', 'finishDate', 'state');
  // The newest report decides, so filling is possible again if a later report has reopened the
  // work. `create` has no such check.
  const before = latestReports(context)(report.floorId, Number(report.inspectionTypeId));
  if (before?.state === 'FINISHED') throw new Refusal(409, '该楼层已填报完成');
  return keepReport(context, report);
}

function remove(context: Context) {
  const record = need(records(context), context.param('id'));
  // The creator's id is a number in the record and text in the member, hence the conversion.
  if (String(record.creatorId) !== context.member.id) throw new Refusal(403, '只能删除自己填报的记录');
  removeAll(context.state.of(progressRecords), String(record.id));
  return {};
}

const path = '/statistic/:projectId/graphicProgress';

/**
 * The `redirect` route does not redirect: it returns the address of the monitor page as data,
 * built from the origin of the request.
 */
export const routes = [
  get('/statistic/graphicProgress/inspectionTypes', () => stages),
  get(`${path}/stageSummary`, stageSummary),
  get(`${path}/floorSummary`, floorSummary),
  get(`${path}/buildingSummary`, buildingSummary),
  post(`${path}/summaryFilling`, fill),
  get(`${path}/redirect/getAppMonitorDataByBuildingId`, ({ request }) => ({
    data: `${request.origin}/h5/monitor.html`,
  })),
  get('/h5/monitor.html', () => page('视频监控', '<section>塔吊摄像头，在线</section>'), 'everybody'),
  get(path, list),
  post(path, create),
  get(`${path}/:id`, (context) => need(records(context), context.param('id'))),
  del(`${path}/:id`, remove),
];
