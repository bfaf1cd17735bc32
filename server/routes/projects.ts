import type { Context } from '../context';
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
    .filter((one) => one.tenantId === tenantId && one.name.includes(keyword))
    .sort((a, b) => b.createTime - a.createTime)
    .map((one) => withPicture(context, one));
  return toPage(context, found, 16);
}

function setPicture(context: Context) {
  context.mustManage();
  const { objectId } = context.body<{ objectId: string }>('objectId');
  context.project(context.param('projectId')).attachmentInfo = { objectId };
}

export const routes = [
  get('/pmbasic/projects/available', available),
  get('/pmbasic/projects/:projectId', (context) => withPicture(context, context.project(context.param('projectId')))),
  post('/pmbasic/projects/:projectId/effectPicture', setPicture),
];
