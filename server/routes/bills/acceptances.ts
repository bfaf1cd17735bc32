import type { Context } from '../../context';
import { type Acceptance, acceptances } from '../../data/bills/acceptances';
import { firms } from '../../data/firms';
import { holdsWords, need, removeAll, save, toPage } from '../../recordLists';
import { Refusal } from '../../refusal';
import { del, get, post, put } from '../../router';

const target = 'Quality_Facility';

const ofProject = (context: Context) => context.ofProject(acceptances);

function search(context: Context) {
  const found = ofProject(context).filter(({ facilityName, code }) =>
    holdsWords([facilityName, code], context.query('keywords')),
  );
  return toPage(context, found);
}

function list(context: Context) {
  context.mustHold(target, 'BrowseAll');
  const { query } = context.request;
  const isAsked = (name: 'committed' | 'qualified', value: boolean) =>
    !query.has(name) || query.get(name) === String(value);
  const shown = ofProject(context)
    .filter(({ committed, qualified }) => isAsked('committed', committed) && isAsked('qualified', qualified))
    .sort((a, b) => b.updateTime - a.updateTime);
  return toPage(context, shown);
}

function summary(context: Context) {
  const all = ofProject(context);
  const sent = all.filter(({ committed }) => committed);
  const standard = sent.filter(({ qualified }) => qualified).length;
  return { all: all.length, edit: all.length - sent.length, standard, notStandard: sent.length - standard };
}

const companies = (context: Context) =>
  context
    .ofProject(firms)
    .filter(({ coperationAuthEnum }) => coperationAuthEnum === 'SGDW')
    .map(({ id, coperationName }) => ({ id: String(id), name: coperationName }));

/** Saves a record, or submits it. */
const write = (committed: boolean) => (context: Context) => {
  context.mustHold(target, committed ? 'ModifySelf' : 'ModifyGrant');
  const given = context.param('id');
  const known = given ? need(ofProject(context), given) : undefined;
  if (known?.committed) throw new Refusal(403, '该记录已提交，不能修改');
  const body = context.body<Acceptance>('facilityName', 'facilityCode', 'batchCode', 'acceptanceCompanyName');
  const id = known?.id ?? context.newId();
  const code = known?.code ?? `CS_${id}`;
  const projectId = context.param('projectId');
  save(context.state.of(acceptances), { ...known, ...body, id, code, projectId, committed, updateTime: Date.now() });
  return { id, code };
};

function remove(context: Context) {
  context.mustHold(target, 'DeleteAll');
  if (need(ofProject(context), context.param('id')).committed) throw new Refusal(403, '该记录已提交，不能删除');
  removeAll(context.state.of(acceptances), context.param('id'));
  return {};
}

const root = '/quality/:projectId/facilityAcceptance';

export const routes = [
  get(root, list),
  get(`${root}/fuzzyMatchResults`, search),
  get(`${root}/state/summary`, summary),
  get(`${root}/acceptanceCompanys`, companies),
  get(`${root}/:id`, (context) => need(ofProject(context), context.param('id'))),
  post(root, write(false)),
  put(`${root}/:id`, write(false)),
  post(`${root}/commit`, write(true)),
  put(`${root}/:id/commit`, write(true)),
  del(`${root}/:id`, remove),
];
