/*
 * Serves the project endpoints: reads for lists and single projects, and writes that keep two
 * lists in step, the projects and the organisation tree, under one shared id. Creating and
 * changing both go through the same write step, which makes its checks before it saves anything. A
 * picture is stored as an object id only, and its address is computed when a project is read.
 */
import type { Context } from '../context';
import { stages } from '../data/dashboards/stages';
import { dictionaries } from '../data/dictionaries';
import { containers, emptyContainers } from '../data/documents/containers';
import type { DictionaryEntry } from '../data/features';
import { organisations, placeOfProject } from '../data/organisations';
import { type Project, projects } from '../data/projects';
import { fileAddress } from '../files';
import { need, removeAll, save, toPage } from '../recordLists';
import { Refusal } from '../refusal';
import { del, get, post, put } from '../router';

/**
 * Builds a copy for the answer, so the address is not written into the stored record. Without an
 * object id the project is passed on unchanged.
 */
const withPicture = (context: Context, project: Project) => {
  const objectId = project.attachmentInfo?.objectId;
  return objectId ? { ...project, attachmentInfo: { objectId, url: fileAddress(context, objectId) } } : project;
};

function available(context: Context) {
  const { tenantId } = context.member;
  const keyword = context.query('nameKeyword');
  // The filter returns a new array, so the sort does not reorder the stored list. An empty keyword
  // fits all names.
  const found = context.state
    .of(projects)
    .filter(
      (one) => one.tenantId === tenantId && !one.isClosed && one.name.includes(keyword) && context.mayEnter(one.id),
    )
    .sort((a, b) => b.createTime - a.createTime)
    .map((one) => withPicture(context, one));
  return toPage(context, found, 16);
}

/** Projects on the dashboards also contain their sections with the contractors. */
function project(context: Context) {
  // Stage ids are turned into text for the comparison with project ids. Without a stage of the
  // same id, segments is undefined.
  const found = context.project(context.param('projectId'));
  return { ...withPicture(context, found), segments: stages.find(({ id }) => String(id) === found.id)?.segments };
}

/** The stages of all projects in one state, for the management. */
const simple = (context: Context) => {
  const state = context.query('stateCode');
  // Members of other tenants get an empty list instead of a refusal.
  return context.member.tenantId === '104'
    ? stages
        .filter(({ stateCode }) => !state || stateCode === state)
        .map(({ id, name, projectName }) => ({ id, name, projectName }))
    : [];
};

/**
 * A missing dictionary, a missing code and an unknown code all give an empty name.
 */
const nameOf = (list: DictionaryEntry[] = [], code = '') => list.find((one) => one.code === code)?.name ?? '';

/** Saves a project, and its entry in the organisation tree. */
function write(context: Context, known: Partial<Project>, id: string) {
  context.mustManage();
  const { tenantId } = context.member;
  const form = context.body<Project>('code', 'name', 'projectName', 'projectTypeCode', 'regionCode', 'parentDeptId');
  const all = context.state.of(projects);
  // Names are unique within a tenant. The project's own id is left out, so it can be saved again
  // under an unchanged name.
  if (all.some((one) => one.tenantId === tenantId && one.name === form.name && one.id !== id)) {
    throw new Refusal(400, '分期名称已存在');
  }
  const tree = context.state.of(organisations);
  // The parent must be a node of the same tenant. It is looked up before the first save, so a
  // refusal leaves both lists as they were.
  const parent = need(
    tree.filter((one) => one.tenantId === tenantId),
    form.parentDeptId,
  );
  const dictionary = context.state.of(dictionaries);
  // The node gets the id of the project, which lets remove clear both lists with one id.
  save(tree, { id, parentId: parent.id, tenantId, type: 'PROJECT', name: form.name, extData: placeOfProject });
  // Order matters: known supplies what the form leaves out, such as createTime, and id and
  // tenantId follow the form so that it cannot replace them. The three names are derived from the
  // codes.
  return save(all, {
    ...known,
    ...form,
    id,
    tenantId,
    deptName: parent.name,
    projectTypeName: nameOf(dictionary.ProjectTypeDict, form.projectTypeCode),
    regionName: nameOf(dictionary.ProjectRegionDict, form.regionCode),
    projectStatusName: nameOf(dictionary.ProjectStateDict, form.projectStatusCode),
  });
}

function add(context: Context) {
  // A refusal in write ends the request here, before any container is created.
  const project = write(context, { createTime: Date.now() }, String(context.newId()));
  for (const container of emptyContainers(project)) save(context.state.of(containers), container);
  return project;
}

const change = (context: Context) => {
  const id = context.param('projectId');
  return write(context, context.project(id), id);
};

function remove(context: Context) {
  context.mustManage();
  const { id } = context.project(context.param('projectId'));
  for (const list of [context.state.of(projects), context.state.of(organisations)]) removeAll<{ id: string }>(list, id);
}

function removePicture(context: Context) {
  context.mustManage();
  context.project(context.param('projectId')).attachmentInfo = undefined;
}

function setPicture(context: Context) {
  context.mustManage();
  const { objectId } = context.body<{ objectId: string }>('objectId');
  context.project(context.param('projectId')).attachmentInfo = { objectId };
}

/**
 * The fixed paths available and simple would also fit :projectId, so they stand before it.
 */
export const routes = [
  get('/pmbasic/projects/available', available),
  get('/pmbasic/projects/simple', simple),
  get('/pmbasic/projects/:projectId', project),
  post('/pmbasic/projects', add),
  put('/pmbasic/projects/:projectId', change),
  del('/pmbasic/projects/:projectId', remove),
  post('/pmbasic/projects/:projectId/effectPicture', setPicture),
  del('/pmbasic/projects/:projectId/effectPicture', removePicture),
];
