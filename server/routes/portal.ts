/*
 * Tells the app which portals, menus, modules and rights the current member gets. The tenant
 * decides the portals and the menu, while level and role decide the modules. Full module records
 * leave through `records`, which removes the rules about levels and roles.
 */
import type { Context } from '../context';
import { dashboardsMenu } from '../data/dashboards/menu';
import { featureEnterpriseMenu, featureMenu, type ModuleRecord, moduleRights, modules } from '../data/features';
import { enterpriseMenu, menu, newHomeMenu, projectMenu, wayOut, withWebPages } from '../data/menus';
import { tenantOf } from '../data/tenants';
import { Refusal } from '../refusal';
import { get, post } from '../router';

function portals(context: Context) {
  // The single portal of type `ALL` matches the first case in `portalMenu`, which answers it with
  // the new home menu.
  if (tenantOf(context.member.tenantId).newHome) return [{ type: 'ALL', platform: 'MOBILEV2' }];
  return [
    { type: 'PROJECT', platform: 'MOBILE' },
    { type: 'MOBILE', platform: 'MOBILE' },
  ];
}

/**
 * The menus are built once at load and shared by all requests, so handlers must not change them.
 */
const projectEntries = [...projectMenu, ...featureMenu, wayOut];
const wholeProjectMenu = menu(projectEntries);
const wholeEnterpriseMenu = menu([...enterpriseMenu, ...featureEnterpriseMenu]);
const menuWithWebPages = menu(withWebPages(projectEntries));

function portalMenu(context: Context) {
  const type = context.query('portalType');
  if (type === 'ALL') return newHomeMenu;
  // A tenant with the new home page gets an empty menu for the older portal types.
  if (tenantOf(context.member.tenantId).newHome) return [];
  if (type !== 'PROJECT') return context.member.tenantId === '104' ? dashboardsMenu : wholeEnterpriseMenu;
  const project = context.query('instanceId');
  if (project) context.project(project);
  // The project does not influence the content: its menu depends on the tenant alone.
  return context.member.tenantId === '103' ? menuWithWebPages : wholeProjectMenu;
}

/**
 * The modules of an organisation, which is a project or the whole enterprise. With `tags`, the modules that store
 * drawings or models.
 */
function heldModules(context: Context) {
  const { member } = context;
  const files = context.query('tags');
  // With `tags`, neither level nor role is checked.
  if (files) return { moduleCodes: modules.filter(({ extData }) => extData.type === files).map((one) => one.code) };
  const organisation = context.query('deptId');
  // A missing `deptId` means the enterprise, just as the root organisation does.
  const onEnterprise = !organisation || organisation === tenantOf(member.tenantId).rootOrgId;
  if (!onEnterprise) context.project(organisation);
  const level = onEnterprise ? 'ENTERPRISE' : 'PROJECT';
  // A module without `roles` is open to every role at its levels.
  const isHeld = ({ levels, roles }: ModuleRecord) => levels.includes(level) && (roles?.includes(member.role) ?? true);
  return { moduleCodes: modules.filter(isHeld).map((one) => one.code) };
}

/**
 * The result follows the order of `modules`, not that of the codes, and unknown codes are skipped.
 * The underscored names exist to keep two members out of `record`.
 */
const records = (codes: string[]) =>
  modules.filter((one) => codes.includes(one.code)).map(({ levels: _levels, roles: _roles, ...record }) => record);

function moduleRecord(context: Context) {
  const [record] = records([context.param('code')]);
  if (!record) throw new Refusal(404, '未找到对应模块');
  return record;
}

const tagged = (context: Context) => {
  const wanted = context.query('tags').split(',');
  // `extData` is loosely typed, so anything but an array counts as no tags.
  const tagsOf = (extData: Record<string, unknown>) => (Array.isArray(extData.tags) ? extData.tags : []);
  return records(
    modules.filter((one) => tagsOf(one.extData).some((tag) => wanted.includes(tag))).map((one) => one.code),
  );
};

export const routes = [
  get('/app/portals', portals),
  get('/app/portals/menus/byPortalType', portalMenu),
  get('/uaa/auths/availableModules', heldModules),
  get('/uaa/auths/moduleAuthTargets/:code', (context) =>
    moduleRights(context.param('code'), context.member.role, context.query('deptId')),
  ),
  post('/app/modules/queryByCodes', (context) => records(context.body<string[]>())),
  get('/app/modules', (context) => records(context.query('codes').split(','))),
  get('/app/modules/:code', moduleRecord),
  get('/app/moduleAuths/tags/modules', tagged),
  // The theme of the new home page.
  get('/pmbasic/enterprise/enterpriseProfile', () => ({ mobileThemeSetting: 'business' })),
];
