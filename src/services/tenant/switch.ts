import { t } from '#/core/i18n';
import { type Id, sameId } from '#/core/ids';
import { getRootOrg, setCurrentOrg } from '#/core/kept/localValues';
import { logError } from '#/core/log';
import type { Organisation, Project, UserTenant } from '#/core/records';
import { storage } from '#/core/session';
import { getProject } from '../projects/api';
import { notificationsDevices } from '../push';
import { hasMenus } from './menus';
import { presentUser } from './place';
import { hasNewHome, loadPortals } from './portals';
import { reloadAuthorities } from './rights';

export const findUserTenant = (tenantId: Id): UserTenant | null | undefined => {
  const memberships = storage.loadUserInfo()?.accountInfo?.userTenants;
  return memberships ? memberships.find((one) => sameId(one.tenantId, tenantId)) : null;
};

let latestChoice = 0;

/** Cancels an earlier choice that is still loading, because the user has gone on. */
export const cancelChoice = (): void => {
  latestChoice += 1;
};

/**
 * Begins a choice. The result returns false if the user has chosen something else since, or has opened another page,
 * such as a form, because the server took too long. A new home page would close it.
 */
const beginChoice = () => {
  cancelChoice();
  const choice = latestChoice;
  const { openedPages } = storage;
  return () => choice === latestChoice && storage.openedPages === openedPages;
};

/** Loads the rights of the organisation that the user has chosen. Returns whether the user still wants it. */
const loadChoice = async (organisation: Id, tenantId: Id): Promise<boolean> => {
  const isWanted = beginChoice();
  try {
    await reloadAuthorities(organisation, tenantId);
  } catch (error) {
    if (isWanted()) throw error;
  }
  return isWanted();
};

const loadRights = async (organisation: Id, tenantId: Id, refusal: string): Promise<void> => {
  try {
    await reloadAuthorities(organisation, tenantId);
  } catch (error) {
    logError(refusal, error);
    throw new Error(t(refusal), { cause: error });
  }
};

const makeTenantCurrent = (membership: UserTenant): void => {
  storage.saveTenant(membership.id);
  storage.saveTenantInfo(JSON.stringify({ value: membership }));
  storage.saveLastTenant(membership.tenantId);
  // Another home page has other tabs.
  storage.currentTab = undefined;
};

/**
 * The index of the child of the root menu that contains the tabs. It is valid either at the enterprise level or in
 * projects.
 */
export const menuBranch = (type?: string, tenantId: Id = storage.getTenantId()): number | undefined => {
  const { orgType, menuIndex } = storage.loadLocalConfig(tenantId) ?? {};
  return (orgType === storage.project) === (type === storage.project) ? menuIndex : undefined;
};

const makeProjectCurrent = (project: Project, tenantId: Id): void => {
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
 * Stores the current project or enterprise level in the user's settings of the tenant, where web modules and messages
 * look for it. After a login or a switch, the settings still contain the project in which this user was last.
 */
export const updateOrganisation = (): void => {
  const tenantId = storage.getTenantId();
  const config = storage.loadLocalConfig(tenantId);
  const isProject = !storage.isEnterprisePortal();
  // The newer home page returns to the user's last project by itself. The enterprise level can have several
  // organisations, of which the user's last one stays.
  if (storage.isNewArchitecture() || (!isProject && config?.orgType !== storage.project)) return;
  const project = { id: storage.loadProject(), type: storage.project, name: storage.loadChosenProjectName() };
  const current = isProject ? project : getRootOrg();
  const menuIndex = menuBranch(current?.type, tenantId);
  storage.saveLocalConfig(
    { ...config, orgId: current?.id, orgType: current?.type, orgName: current?.name, menuIndex },
    tenantId,
  );
};

/**
 * Makes one of the tenant's projects current, or its enterprise level. Tenant and project change at the same time, so
 * that no request combines the new one with the old one.
 */
const makePlaceCurrent = (membership: UserTenant, project: Project | undefined, newHome: boolean | undefined): void => {
  const { tenantId } = membership;
  makeTenantCurrent(membership);
  if (newHome !== undefined) storage.setNewArchitecture(newHome, tenantId);
  storage.savePortalType(project ? storage.project : storage.enterprise);
  if (project) {
    makeProjectCurrent(project, tenantId);
    storage.saveLocalConfig({ ...storage.loadLocalConfig(tenantId), BusinessCategoryCode: '' }, tenantId);
  } else {
    storage.saveProject('', t('企业'));
    updateOrganisation();
  }
  // A push service that cannot be reached may take half a minute to fail, so this is not awaited.
  notificationsDevices().catch((error: unknown) => logError('notificationsDevices', error));
};

const loadEnterprise = (tenantId: Id) => loadRights(storage.enterprise, tenantId, '获取企业权限失败');

/**
 * Switches to a tenant, and to one of its projects or its enterprise level. If this fails, the client stays where it
 * was.
 */
const switchTo = async (
  tenantId: Id,
  projectId: Id | null | undefined,
  newHome: boolean | undefined,
): Promise<void> => {
  const membership = findUserTenant(tenantId);
  if (!membership?.id) throw new Error(t('未找到对应租户'));
  const isWanted = beginChoice();
  const goBack = storage.rememberPlace();
  const user = presentUser();
  try {
    const project = projectId ? await loadProject(projectId, tenantId) : undefined;
    if (!project) await loadEnterprise(tenantId);
    makePlaceCurrent(membership, project, newHome);
  } catch (error) {
    // The user may have gone to another project meanwhile.
    if (user.isPresent() && isWanted()) goBack();
    throw error;
  }
};

/**
 * Switches to the tenant and project of a message or launch address. Returns true if the client is there now, and false
 * if nothing had to change. Rejects with the text to show.
 */
export const changeTenantAndProject = async (tenantId: Id, wanted?: Id | null, force = false): Promise<boolean> => {
  // Messages without a project have 0 in its place.
  const projectId = sameId(wanted, '0') ? undefined : wanted;
  const user = presentUser();
  let newHome: boolean | undefined;
  try {
    newHome = hasNewHome(await loadPortals(tenantId));
  } catch (error) {
    // The tenant keeps the home page that it had before.
    logError('/app/portals', error);
  }
  user.check();
  if (sameId(tenantId, '-2')) return true;
  if (!storage.isLogin() || (!storage.hasChoose() && !force)) throw new Error(t('进入首页前无法直接打开消息'));
  const isCurrent = storage.isCurrentTenant(tenantId);
  // This applies only to the older home page. The newer one can switch from the enterprise level to any project.
  if (storage.isEnterprisePortal() && !storage.isNewArchitecture()) {
    if (!isCurrent) throw new Error(t('非当前租户不支持直接打开消息'));
    if (projectId) throw new Error(t('企业级不支持直接打开项目级消息'));
    return false;
  }
  if (isCurrent && !projectId) return false;
  // A project that the user only visits is the current one, too, but the home page would leave it.
  const isVisit = Boolean(storage.tempConfig);
  if (isCurrent && !isVisit && storage.isCurrentProject(projectId) && hasMenus(projectId)) return true;
  await switchTo(tenantId, projectId, newHome);
  return true;
};

/** Called when the user has chosen a tenant. Opens its newer home page, or else the choice of its projects. */
export const enterTenant = async (membership: UserTenant): Promise<void> => {
  const { tenantId, id } = membership;
  const { openedPages } = storage;
  const newHome = hasNewHome(await loadPortals(tenantId));
  if (newHome) await loadEnterprise(tenantId);
  // If the server took too long, the user has gone on, and a new home page would close a form.
  if (storage.openedPages !== openedPages) return;
  if (newHome) {
    makePlaceCurrent(membership, undefined, true);
    storage.gotoHomePage();
    return;
  }
  storage.setNewArchitecture(false, tenantId);
  storage.tempTenantInfo = { value: membership };
  storage.pushNext(null, 'ProjectsPage', { tenantId, id });
};

/** Called when the user has chosen a project. Rejects and changes nothing if its rights cannot be loaded. */
export const enterProject = async (project: Project, membership: UserTenant): Promise<void> => {
  if (!(await loadChoice(String(project.id), membership.tenantId))) return;
  makeTenantCurrent(membership);
  if (storage.isEnterprisePortal()) storage.savePortalType(storage.project);
  makeProjectCurrent(project, membership.tenantId);
  storage.gotoHomePage();
};

/**
 * An organisation to work in. `menuIndex` is the child of the root menu that contains the tabs. Without it, the root
 * does.
 */
export type PortalTarget = Pick<Organisation, 'id' | 'type' | 'name'> & { menuIndex?: number };

/** Makes an organisation of the current tenant the current one. All pages that open from now on belong to it. */
export const makeOrganisationCurrent = ({ id, type, name, menuIndex }: PortalTarget): void => {
  const isProject = type === storage.project;
  const tenantId = storage.getTenantId();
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

/** Opens the home page of a project or of an enterprise level of the current tenant. Rejects if the switch fails. */
export const switchPortal = async (target: PortalTarget): Promise<void> => {
  const organisation = target.type === storage.project ? String(target.id) : storage.enterprise;
  if (!(await loadChoice(organisation, storage.getTenantId()))) return;
  makeOrganisationCurrent(target);
  storage.gotoHomePage();
};
