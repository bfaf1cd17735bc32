/*
 * Manages the firms that take part in a project, their members, and the tenant's partners from
 * which firms are taken. A firm entry copies the id and name of its partner and holds its members
 * in its own coperationRoles list. Reading routes filter these entries by type or member, while
 * writing routes call mustManage first. A partner has to exist before writeFirm can add it to a
 * project, and the firm has to exist before writeRole can add members.
 */
import type { Context } from '../context';
import { type Firm, type FirmRole, firms, type Partner, partners } from '../data/firms';
import { people } from '../data/people';
import { addPerson } from '../newPeople';
import { find, need, removeAll, removeOfProject, save, toPage } from '../recordLists';
import { Refusal } from '../refusal';
import { del, get, post, put } from '../router';

const ofProject = (context: Context) => context.ofProject(firms);

/** Some requests contain the id of the firm, others that of its part in the project. */
const firm = (context: Context): Firm =>
  ofProject(context).find(({ coperationId }) => String(coperationId) === context.param('firmId')) ??
  need(ofProject(context), context.param('firmId'));

/** An empty list of types returns all firms. */
const ofTypes = (list: Firm[], types: string) =>
  list.filter((one) => !types || types.split(',').includes(one.coperationAuthEnum));

/**
 * Compares as text, because an id from the query is a string while stored ids may be numbers.
 */
const worksFor = (userId: string) => (one: Firm) => one.coperationRoles.some((role) => String(role.userId) === userId);

/** The client recognises internal departments of the owner by this code. */
const withCode = (context: Context, one: Firm) => ({
  ...one,
  coperationCode:
    one.coperationAuthEnum === 'NBDW' ? 'NBDW' : (find(context.state.of(partners), one.coperationId)?.code ?? ''),
  coperationRoles: one.coperationRoles.map((role) => ({ ...role, coperationCorpId: one.id })),
});

function listOfFirms(context: Context) {
  const found = ofTypes(ofProject(context), context.query('coperationTypes')).map((one) => withCode(context, one));
  if (context.query('withMember') === 'true') return found;
  return found.map(({ coperationRoles: _members, ...rest }) => rest);
}

const firmsOfPerson = (context: Context) =>
  ofTypes(ofProject(context), context.query('coperationAuthEnums')).filter(worksFor(context.query('userId')));

const ownFirm = (context: Context) => ofProject(context).find(worksFor(context.member.id));

/** Small tenants have only one firm, which has all roles, as in the existing bills. */
function supporters(context: Context) {
  // If no firm has a requested type, the firms of type JSDW are offered instead. In the result, id
  // is the deptId and coperationId is the id of the entry in the project, not that of the partner.
  const found = ofTypes(ofProject(context), context.query('deptTypeEnums'));
  return (found.length ? found : ofTypes(ofProject(context), 'JSDW')).map((one) => ({
    id: one.deptId,
    coperationId: one.id,
    name: one.coperationName,
    deptTypeEnum: one.coperationAuthEnum,
  }));
}

const partnersOfTenant = (context: Context) =>
  context.state.of(partners).filter((one) => one.tenantId === context.member.tenantId);

/**
 * Serves both POST and PUT. Without firmId in the path a new id is drawn; with one, the entry must
 * already exist in this project.
 */
function writeFirm(context: Context) {
  context.mustManage();
  const form = context.body<{ coperationAuthEnum: string; coperationId: number | string }>(
    'coperationAuthEnum',
    'coperationId',
  );
  const partner = need(partnersOfTenant(context), form.coperationId);
  const id = Number(context.param('firmId')) || context.newId();
  const known = find(ofProject(context), id);
  if (context.param('firmId') && !known) throw new Refusal(404, '协作单位不存在或已删除');
  if (!known && ofProject(context).some((one) => one.coperationId === partner.id)) {
    throw new Refusal(400, '该单位已在项目中');
  }
  // An existing firm keeps its deptId and members when its partner or type changes. A new firm
  // uses its own id as deptId and starts without members.
  return save(context.state.of(firms), {
    id,
    projectId: context.param('projectId'),
    deptId: known?.deptId ?? id,
    coperationId: partner.id,
    coperationName: partner.name,
    coperationAuthEnum: form.coperationAuthEnum,
    coperationRoles: known?.coperationRoles ?? [],
  });
}

function removeFirms(context: Context) {
  context.mustManage();
  removeOfProject(context, firms);
}

function writeRole(context: Context) {
  context.mustManage();
  const { coperationRoles, deptId } = firm(context);
  const form = context.body<Partial<FirmRole>>();
  const roleId = context.param('roleId');
  // The id comes last, so the form cannot change which role is replaced.
  if (roleId) return save(coperationRoles, { ...need(coperationRoles, roleId), ...form, id: Number(roleId) });

  const { tenantId } = context.member;
  // Searches only people of the same tenant: by userId if the form has one, otherwise login name
  // and phone must both match. If nobody is found, addPerson is called with the deptId of this
  // firm.
  const known = context.state
    .of(people)
    .find(
      (one) =>
        one.tenantId === tenantId &&
        (form.userId
          ? String(one.userId) === String(form.userId)
          : one.loginName === form.loginName && one.phone === form.phone),
    );
  if (known && coperationRoles.some((one) => one.userId === known.userId)) throw new Refusal(400, '该人员已是成员');
  const person = known ?? addPerson(context, form, deptId);
  const { userId, name, phone, title } = person;
  // The role takes the user's id as its own id. Values of the form override those of the person,
  // except for this id.
  return save(coperationRoles, { userId, name, phone, title, active: true, ...form, id: userId });
}

function removeRoles(context: Context) {
  context.mustManage();
  removeAll(firm(context).coperationRoles, context.query('coperationRoleIds'));
}

function addPartner(context: Context) {
  context.mustManage();
  const form = context.body<Partner>('name');
  // The id and tenant are set after the form, so a request cannot choose them.
  return save(context.state.of(partners), { ...form, id: context.newId(), tenantId: context.member.tenantId });
}

const root = '/pmbasic/projects/:projectId/coperationCorps';

export const routes = [
  get(`${root}/list`, listOfFirms),
  get(root, firmsOfPerson),
  post(root, writeFirm),
  put(`${root}/:firmId`, writeFirm),
  del(root, removeFirms),
  get(`${root}/:firmId/coperationRoles`, (context) => firm(context).coperationRoles.filter((one) => one.active)),
  post(`${root}/:firmId/coperationRoles`, writeRole),
  put(`${root}/:firmId/coperationRoles/:roleId`, writeRole),
  del(`${root}/:firmId/coperationRoles`, removeRoles),
  get('/pmbasic/projects/:projectId/user/coperation/corps', ownFirm),
  get('/pmbasic/projects/:projectId/supporters', supporters),
  get('/pmbasic/partners', (context) => toPage(context, partnersOfTenant(context))),
  get('/pmbasic/partners/:partnerId', (context) => need(partnersOfTenant(context), context.param('partnerId'))),
  post('/pmbasic/partners', addPartner),
];
