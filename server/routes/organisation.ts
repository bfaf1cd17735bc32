import type { Context } from '../context';
import { firms } from '../data/firms';
import { type Organisation, organisations } from '../data/organisations';
import { type Person, people } from '../data/people';
import { tenantOf } from '../data/tenants';
import { addPerson } from '../newPeople';
import { Refusal } from '../refusal';
import { get, post } from '../router';

const ofTenant = (context: Context) =>
  context.state.of(organisations).filter((one) => one.tenantId === context.member.tenantId);

/** An organisation and everything below it. */
function below(list: Organisation[], id: string): Organisation[] {
  return [
    ...list.filter((one) => one.id === id),
    ...list.filter((one) => one.parentId === id).flatMap((one) => below(list, one.id)),
  ];
}

function filtered(context: Context, list: Organisation[]) {
  const types = context.query('types');
  const keywords = context.query('keywords');
  return list.filter((one) => (!types || types.split(',').includes(one.type)) && one.name.includes(keywords));
}

/** The enterprise and the projects that the user may open. */
function dataScope(context: Context) {
  const { rootOrgId } = tenantOf(context.member.tenantId);
  const all = ofTenant(context);
  const found = filtered(context, all).filter((one) => one.id !== rootOrgId && context.mayEnter(one.id));
  return [...all.filter((one) => one.id === rootOrgId), ...found];
}

/** The root of the tree, or with `rootDeptId` that organisation and everything below it. */
function departments(context: Context) {
  const all = ofTenant(context);
  const root = context.query('rootDeptId');
  return filtered(context, root ? below(all, root) : all.filter((one) => !one.parentId));
}

function allDepartments(context: Context) {
  const root = context.query('rootDeptId');
  const all = ofTenant(context);
  return filtered(context, root ? below(all, root) : all);
}

/** The people of a department, or of everything below it. The people of a project are those of its firms. */
function members(context: Context) {
  const { tenantId } = context.member;
  const all = ofTenant(context);
  const deptId = context.query('deptId');
  const keywords = context.query('keywords');
  const wide = context.query('allTreePath') === 'true' || !deptId;
  const inside = wide ? below(all, deptId || tenantOf(tenantId).rootOrgId) : all.filter((one) => one.id === deptId);
  const places = new Set(inside.map((one) => one.id));
  const onProject = context.state
    .of(firms)
    .filter((one) => one.projectId === deptId)
    .flatMap((one) => one.coperationRoles.map((role) => role.userId));
  return context.state
    .of(people)
    .filter((one) => one.tenantId === tenantId)
    .filter((one) => places.has(String(one.deptId)) || onProject.includes(one.userId))
    .filter((one) => one.name.includes(keywords) || one.phone.includes(keywords))
    .map((one) => ({
      id: one.userId,
      userId: one.userId,
      name: one.name,
      phone: one.phone,
      deptId: one.deptId,
      deptName: all.find((place) => place.id === String(one.deptId))?.name,
      roleName: one.title,
      active: true,
      qrnAccountId: one.qrnAccountId,
    }));
}

const addMember = (context: Context) => {
  context.mustManage();
  const { userId, ...person } = addPerson(context, context.body('name', 'phone'), Number(context.param('deptId')));
  return { id: userId, ...person };
};

const person = (context: Context, userId: string): Person => {
  const found = context.state
    .of(people)
    .find((one) => String(one.userId) === userId && one.tenantId === context.member.tenantId);
  if (!found) throw new Refusal(404, '未找到该用户');
  return found;
};

function departmentsOfPerson(context: Context) {
  const { deptId } = person(context, context.param('userId'));
  return ofTenant(context)
    .filter((one) => one.id === String(deptId))
    .map(({ id, name, type }) => ({ id: Number(id), name, type }));
}

/** Whether the member belongs to another firm. */
function isExternal(context: Context) {
  const { deptId } = person(context, context.param('userId'));
  return ofTenant(context).some((one) => one.id === String(deptId) && one.external === true);
}

/** Finds accounts of the tenant by the start of their login name. */
const byLoginName = (context: Context) =>
  context.state
    .of(people)
    .filter((one) => one.tenantId === context.member.tenantId)
    .filter(({ loginName }) => loginName?.startsWith(context.query('loginName')))
    .map(({ qrnAccountId: id, loginName, name, phone }) => ({ id, loginName, name, phone, active: true }));

const roles = [
  { id: 1, name: '项目经理', type: 'project' },
  { id: 2, name: '工程师', type: 'project' },
  { id: 3, name: '管理员', type: 'enterprise' },
];

/** Rights that belong to no module. Only managers may change the list of projects. */
const targetRights = (context: Context) => ({
  authTargetCode: context.param('code'),
  actionRights: context.member.role === 'manager' ? ['BrowseAll', 'ModifyAll', 'DeleteAll'] : ['BrowseAll'],
});

export const routes = [
  get('/admin/depts/queryByDataScopeWithRoot', dataScope),
  get('/admin/depts', departments),
  get('/admin/depts/children', allDepartments),
  get('/admin/depts/all', allDepartments),
  get('/admin/depts/memberslist', members),
  post('/admin/depts/:deptId/members', addMember),
  get('/admin/depts/members/userId/:userId/external', isExternal),
  get('/admin/users/:userId/depts', departmentsOfPerson),
  get('/admin/users/loginName', byLoginName),
  get('/admin/users/currentuser', (context) => person(context, context.member.id)),
  get('/admin/roles/list', (context) => roles.filter((one) => one.type === context.query('type'))),
  get('/admin/auths/authTargetRights/:code', targetRights),
];
