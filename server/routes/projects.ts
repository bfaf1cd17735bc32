import type { Context } from '../context';
import { stages } from '../data/dashboards/stages';
import { type Project, projects } from '../data/projects';
import { fileAddress } from '../files';
import { toPage } from '../records';
import { get, post } from '../router';

const withPicture = (context: Context, project: Project) => {
  const objectId = project.attachmentInfo?.objectId;
  return objectId ? { ...project, attachmentInfo: { objectId, url: fileAddress(context, objectId) } } : project;
};

function available(context: Context) {
  const { tenantId } = context.member;
  const keyword = context.query('nameKeyword');
  const found = context.state
    .of(projects)
    .filter((one) => one.tenantId === tenantId && !one.isClosed && one.name.includes(keyword))
    .sort((a, b) => b.createTime - a.createTime)
    .map((one) => withPicture(context, one));
  return toPage(context, found, 16);
}

/** Projects that the dashboards follow also say who builds what. */
function project(context: Context) {
  const found = context.project(context.param('projectId'));
  return { ...withPicture(context, found), segments: stages.find(({ id }) => String(id) === found.id)?.segments };
}

/** The stages of all projects in one state, for the management. */
const simple = (context: Context) => {
  const state = context.query('stateCode');
  return context.member.tenantId === '104'
    ? stages
        .filter(({ stateCode }) => !state || stateCode === state)
        .map(({ id, name, projectName }) => ({ id, name, projectName }))
    : [];
};

function setPicture(context: Context) {
  context.mustManage();
  const { objectId } = context.body<{ objectId: string }>('objectId');
  context.project(context.param('projectId')).attachmentInfo = { objectId };
}

export const routes = [
  get('/pmbasic/projects/available', available),
  get('/pmbasic/projects/simple', simple),
  get('/pmbasic/projects/:projectId', project),
  post('/pmbasic/projects/:projectId/effectPicture', setPicture),
];
