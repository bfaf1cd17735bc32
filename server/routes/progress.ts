import type { Context } from '../context';
import { type ProgressRecord, progressRecords } from '../data/progress';
import { need, removeAll, save, toPage } from '../records';
import { Refusal } from '../refusal';
import { del, get, post } from '../router';

const records = (context: Context) => context.ofProject(progressRecords);

const list = (context: Context) => {
  const isAsked = (key: string, id: number) =>
    !context.query(key) || context.query(key).split(',').includes(String(id));
  const shown = records(context)
    .filter((one) => isAsked('floorIds', one.floorId) && isAsked('inspectionTypeIds', one.inspectionTypeId))
    .sort((a, b) => b.createTime - a.createTime);
  return toPage(context, shown, 10);
};

function create(context: Context) {
  const now = Date.now();
  const record: ProgressRecord = {
    ...context.body<ProgressRecord>('description', 'state', 'inspectionTypeId', 'floorId'),
    id: context.newId(),
    projectId: context.param('projectId'),
    creatorId: Number(context.member.id),
    creatorName: context.user.name,
    createTime: now,
    updateTime: now,
  };
  return { id: save(context.state.of(progressRecords), record).id };
}

function remove(context: Context) {
  const record = need(records(context), context.param('id'));
  if (String(record.creatorId) !== context.member.id) throw new Refusal(403, '只能删除自己填报的记录');
  removeAll(context.state.of(progressRecords), String(record.id));
  return {};
}

const path = '/statistic/:projectId/graphicProgress';

export const routes = [
  get(path, list),
  post(path, create),
  get(`${path}/:id`, (context) => need(records(context), context.param('id'))),
  del(`${path}/:id`, remove),
];
