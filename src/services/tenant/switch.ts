import { t } from '#/core/i18n';
import { type Id, sameId } from '#/core/ids';
import { setCurrentOrg } from '#/core/kept/localValues';
import { logError } from '#/core/log';
import type { Organisation, Project, UserTenant } from '#/core/records';
import { storage } from '#/core/session';
import { Toast } from '#/widgets/overlay/Toast';
import { getProject } from '../projects';
import { notificationsDevices } from '../push';
import { hasMenus } from './menus';
import { hasNewHome, loadPortals } from './portals';
import { reloadAuthorities } from './rights';

export const findUserTenant = (tenantId: Id): UserTenant | null | undefined => {
  const memberships = storage.loadUserInfo()?.accountInfo?.userTenants;
  return memberships ? memberships.find((one) => sameId(one.tenantId, tenantId)) : null;
};

let latestChoice = 0;

/** The user has gone on: what he chose before must not pull him back once it has loaded. */
export const forgetChoice = (): void => {
  latestChoice += 1;
};

/** Loads the rights of the organisation that the user has chosen; false when he has chosen another one since. */
const loadChoice = async (organisation: Id, tenantId: Id): Promise<boolean> => {
  forgetChoice();
  const choice = latestChoice;
  try {
    await reloadAuthorities(organisation, tenantId);
  } catch (error) {
    if (choice === latestChoice) throw error;
  }
  return choice === latestChoice;
};

const loadRights = async (organisation: Id, tenantId: Id, refusal: string): Promise<void> => {
  try {
    await reloadAuthorities(organisation, tenantId);
  } catch (error) {
    logError(refusal, error);
    throw new Error(t(refusal), { cause: error });
  }
};

const standInTenant = (membership: UserTenant): void => {
  storage.saveTenant(membership.id);
  storage.saveTenantInfo(JSON.stringify({ value: membership }));
  storage.saveLastTenant(membership.tenantId);
  // The tabs of another home are others.
  storage.currentTab = undefined;
};

/** Which child of the root menu holds the tabs. It was chosen for one level, and stays as long as the user does. */
export const menuBranch = (type?: string, tenantId: Id = storage.loadLastTenant()): number | undefined => {
  const { orgType, menuIndex } = storage.loadLocalConfig(tenantId) ?? {};
  return (orgType === storage.project) === (type === storage.project) ? menuIndex : undefined;
};

const standInProject = (project: Project, tenantId: Id): void => {
  const { id, name } = project;
  const place = {
    orgId: id,
    orgType: storage.project,
    orgName: name,
    menuIndex: menuBranch(storage.project, tenantId),
  };
  storage.saveProject(id, name);
  storage.saveLocalConfig({ ...storage.loadLocalConfig(tenantId), ...place }, tenantId);
  storage.saveProjectOrder(project);
  storage.saveProjectRecent(project);
};

const loadProject = async (projectId: Id, tenantId: Id): Promise<Project> => {
  const project = (await getProject(projectId, tenantId))?.data;
  if (!project?.name) throw new Error(t('没有找到对应的项目'));
  await loadRights(String(project.id), tenantId, '获取项目权限失败');
  return project;
};

/**
 * Goes to a tenant and to a project of it, or to its enterprise level. A refusal leaves the client where it was. Tenant
 * and project change together: what is sent in between would else go to the one in the name of the other.
 */
const moveTo = async (tenantId: Id, projectId: Id | null | undefined, newHome: boolean | undefined): Promise<void> => {
  const membership = findUserTenant(tenantId);
  if (!membership?.id) throw new Error(t('未找到对应租户'));
  forgetChoice();
  const goBack = storage.rememberPlace();
  try {
    const project = projectId ? await loadProject(projectId, tenantId) : undefined;
    if (!project) await loadRights(storage.enterprise, tenantId, '获取企业权限失败');
    standInTenant(membership);
    if (newHome !== undefined) storage.setNewArchitecture(newHome, tenantId);
    storage.savePortalType(project ? storage.project : storage.enterprise);
    if (project) {
      standInProject(project, tenantId);
      storage.saveLocalConfig({ ...storage.loadLocalConfig(tenantId), BusinessCategoryCode: '' }, tenantId);
    } else storage.saveProject('', t('企业'));
    // A push service that cannot be reached may take half a minute to say so.
    notificationsDevices().catch((error: unknown) => logError('notificationsDevices', error));
  } catch (error) {
    goBack();
    throw error;
  }
};

/**
 * Switches to what a message or a launch address names. True when the client now stands there, false when nothing had to
 * change; a refusal rejects with the text to show.
 */
export const changeTenantAndProject = async (tenantId: Id, wanted?: Id | null, force = false): Promise<boolean> => {
  // Messages that belong to no project have 0 in its place.
  const projectId = sameId(wanted, '0') ? undefined : wanted;
  let newHome: boolean | undefined;
  try {
    newHome = hasNewHome(await loadPortals(tenantId));
    Toast.hide();
  } catch (error) {
    // The home that the tenant was known to have stays.
    logError('/app/portals', error);
  }
  if (sameId(tenantId, '-2')) return true;
  if (!storage.isLogin() || (!storage.hasChoose() && !force)) throw new Error(t('进入首页前无法直接打开消息'));
  const isCurrent = storage.isCurrentTenant(tenantId);
  // On the newer home the level is a choice like any other, and no place apart.
  if (storage.isEnterprisePortal() && !storage.isNewArchitecture()) {
    if (!isCurrent) throw new Error(t('非当前租户不支持直接打开消息'));
    if (projectId) throw new Error(t('企业级不支持直接打开项目级消息'));
    return false;
  }
  if (isCurrent && !projectId) return false;
  if (isCurrent && storage.isCurrentProject(projectId) && hasMenus(projectId)) return true;
  await moveTo(tenantId, projectId, newHome);
  return true;
};

/** What follows when the user has chosen a tenant: its new home, or the choice of one of its projects. */
export const enterTenant = async (membership: UserTenant): Promise<void> => {
  const { tenantId, id } = membership;
  if (hasNewHome(await loadPortals(tenantId))) {
    await moveTo(tenantId, null, true);
    storage.gotoHomePage();
    return;
  }
  storage.setNewArchitecture(false, tenantId);
  storage.tempTenantInfo = { value: membership };
  storage.pushNext(null, 'ProjectsPage', { tenantId, id });
};

/** What follows when the user has chosen a project. Rejects, and changes nothing, when its rights cannot be loaded. */
export const enterProject = async (project: Project, membership: UserTenant): Promise<void> => {
  if (!(await loadChoice(String(project.id), membership.tenantId))) return;
  standInTenant(membership);
  if (storage.isEnterprisePortal()) storage.savePortalType(storage.project);
  standInProject(project, membership.tenantId);
  storage.gotoHomePage();
};

/** An organisation to work in, and which child of the root menu then holds the tabs: without one, the root itself. */
export type PortalTarget = Pick<Organisation, 'id' | 'type' | 'name'> & { menuIndex?: number };

/** All that opens from now on belongs to this organisation of the current tenant. */
export const standInOrganisation = ({ id, type, name, menuIndex }: PortalTarget): void => {
  const isProject = type === storage.project;
  const tenantId = storage.loadLastTenant();
  storage.savePortalType(isProject ? storage.project : storage.enterprise);
  storage.saveProject(isProject ? id : '', name);
  storage.saveLocalConfig(
    { ...storage.loadLocalConfig(tenantId), orgId: id, orgType: type, orgName: name, menuIndex },
    tenantId,
  );
  setCurrentOrg({ id, type, name }, tenantId);
  if (isProject) {
    const known = storage.getProjectRecentList().find((project) => sameId(project.id, id));
    storage.saveProjectOrder({ id, name });
    storage.saveProjectRecent({ ...known, id, name });
  }
};

/** Opens the home of a project or of an enterprise level of the current tenant; rejects when it stays where it is. */
export const switchPortal = async (target: PortalTarget): Promise<void> => {
  const organisation = target.type === storage.project ? String(target.id) : storage.enterprise;
  if (!(await loadChoice(organisation, storage.loadLastTenant()))) return;
  standInOrganisation(target);
  storage.gotoHomePage();
};
