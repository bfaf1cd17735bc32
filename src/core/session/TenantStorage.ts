import { type Id, sameId } from '../ids';
import type { Organisation, Portal, Project, UserTenant } from '../records';
import { AccountStorage } from './AccountStorage';

/** The client's data for one tenant. To change something, store the whole record with the change. */
export interface LocalConfig {
  /** The organisation in which the user works. */
  orgId?: Id;
  /** "PROJECT", or a level of the enterprise. */
  orgType?: string;
  orgName?: string;
  menuIndex?: number;
  external?: boolean;
  externalEnterpriseDisabled?: boolean;
  BusinessCategoryCode?: string;
  localDataCache?: Record<string, unknown>;
  userDataCache?: Record<string, unknown>;
  [key: string]: unknown;
}

/** Settings of a tenant, by module key. */
export type CustomConfig = Record<string, unknown>;

const maxRecentProjects = 20;

/** Entries that define where the user works, and who is logged in. */
const placeKeys = ['memberId', 'tenantInfo', 'tenantId', 'portalType', 'projectId', 'projectName'];
const userKeys = ['loginToken', 'accountId', 'loginTokenExp', 'loginUserName', 'userInfo'];

/** Another place in which this window is temporarily. */
interface Visit {
  projectId: string;
  projectName: string;
  portalType: string;
  organisation: Pick<LocalConfig, 'orgId' | 'orgType'>;
}

/** The tenant, portal and project in which the user works. */
export class TenantStorage extends AccountStorage {
  /** Stands for the enterprise level, also in place of a project id. */
  readonly enterprise = 'MOBILE';
  readonly project = 'PROJECT';

  /** The selected tenant, while none of its projects is selected yet. */
  tempTenantInfo: { value: UserTenant } | null | undefined;
  /** The settings to return to, while the client is temporarily in another project, e.g. to open a message. */
  tempConfig: LocalConfig | undefined;
  /** Never stored, so that a reload returns to the original project and other windows are not affected. */
  private visit: Visit | undefined;
  tempProjectTenantId: Id | undefined;
  isEnterprise: boolean | undefined;
  /** Organisations by tenant. */
  orgData: Record<string, Organisation[]> | undefined;
  external: boolean | undefined;
  externalEnterpriseDisabled: boolean | undefined;
  /** Icon names by module code. */
  moduleIcon: Record<string, string> | undefined;
  /** When the tenant's data was last refreshed, in milliseconds. */
  lastUpdataData = 0;
  onOrgUpdate: ((projectId: string) => void) | undefined;
  syncTenantData: (() => void) | undefined;
  /** The tenant's settings as the server sent them. */
  customConfig: CustomConfig | undefined;

  protected override identity(): string {
    const chosen = placeKeys.slice(2, 5).map((key) => this.getItem(key));
    return [super.identity(), ...chosen].join();
  }

  /** Returns a function that restores the current place, in case a switch fails. */
  rememberPlace(keys: readonly string[] = placeKeys): () => void {
    const entries = keys.map((key) => [key, this.getItem(key)] as const);
    const { visit, tempConfig, customConfig, external, externalEnterpriseDisabled, moduleIcon } = this;
    return () => {
      for (const [key, value] of entries) this.setItem(key, value);
      Object.assign(this, { visit, tempConfig, customConfig, external, externalEnterpriseDisabled, moduleIcon });
    };
  }

  /** Returns a function that restores the current user and place, in case a login fails halfway. */
  rememberUser(): () => void {
    return this.rememberPlace([...userKeys, ...placeKeys]);
  }

  private endVisit(): void {
    this.visit = undefined;
    this.tempConfig = undefined;
  }

  override saveLoginToken(token: string, accountId: Id = '0'): void {
    if (!token) this.endVisit();
    // Another user may work in other projects.
    if (!sameId(accountId, this.getUserId())) this.orgData = undefined;
    super.saveLoginToken(token, accountId);
  }

  protected tenantKey(key: string, tenantId: Id = this.getTenantId()): string {
    return this.userKey(`${key}_${tenantId}`);
  }

  /** Returns a key whose value applies only to the current project and user. */
  makeProjectLevelKey(key: string): string {
    return this.tenantKey(`${key}_${this.loadProject()}`);
  }

  /** "0" means none. */
  saveLastTenant(tenantId: Id): void {
    this.endVisit();
    this.setItem('tenantId', String(tenantId));
  }
  getTenantId(): string {
    return this.getItem<string>('tenantId') || '0';
  }
  /** Returns the tenant id. External callers know it by this name. */
  loadLastTenant(): string {
    return this.getTenantId();
  }
  isCurrentTenant(tenantId: Id | null | undefined): boolean {
    return sameId(tenantId, this.getTenantId());
  }
  /** Whether the user belongs to more than one tenant. */
  hasSeveralTenants(): boolean {
    return (this.loadUserInfo()?.accountInfo?.userTenants?.length ?? 0) > 1;
  }

  /** The user's member id in the current tenant, or "0" for none. */
  getMemberId(): string {
    return this.getItem<string>('memberId') || '0';
  }
  saveTenant(memberId: Id): void {
    this.setItem('memberId', String(memberId));
  }
  /** Returns the member id. External callers know it by this name. */
  loadTenant(): string {
    return this.getMemberId();
  }

  /** The membership as JSON text {"value": membership}. */
  saveTenantInfo(text: string): void {
    this.setItem('tenantInfo', text);
  }
  loadTenantInfo(): string | undefined {
    return this.getItem('tenantInfo');
  }
  getTenantName(): string {
    const info: { value?: Partial<UserTenant> } = JSON.parse(this.loadTenantInfo() || '{}');
    return info.value?.tenantName ?? '';
  }

  /** Whether the tenant uses the newer home page. */
  setNewArchitecture(flag: boolean, tenantId: Id): void {
    this.setItem(`newArchitecture_${tenantId}`, flag);
  }
  isNewArchitecture(): boolean {
    return this.getItem<boolean>(`newArchitecture_${this.getTenantId()}`) ?? false;
  }

  /** The portals that the server offers the user in a tenant. */
  savePortals(portals: Portal[], tenantId: Id): void {
    this.setItem(this.tenantKey('portals', tenantId), portals);
  }
  loadPortals(tenantId?: Id): Portal[] | undefined {
    return this.getItem(this.tenantKey('portals', tenantId));
  }
  /** Whether the tenant offers the enterprise level. */
  checkEnterprisePortal(tenantId?: Id): boolean {
    const portals = this.loadPortals(tenantId) ?? [];
    return portals.some(({ type }) => type === this.enterprise || type === 'ALL');
  }

  /** "PROJECT", the value of `enterprise`, or empty for none. */
  savePortalType(type: string): void {
    this.endVisit();
    this.setItem('portalType', type);
  }
  loadPortalType(): string {
    return this.visit?.portalType ?? this.getItem<string>('portalType') ?? '';
  }
  isEnterprisePortal(): boolean {
    return this.loadPortalType() === this.enterprise;
  }
  isProjectPortal(): boolean {
    return this.loadPortalType() === this.project;
  }

  saveProject(id: Id, name: string): void {
    this.endVisit();
    this.setItem('projectName', name, false);
    this.setItem('projectId', String(id));
  }
  /** Returns the value of `enterprise` on the enterprise level, unless `projectOnly` is set. */
  loadProject(fallback: string | null = null, projectOnly = false): string {
    if (this.isEnterprisePortal()) return projectOnly ? (fallback ?? '') : this.enterprise;
    return this.visit?.projectId || this.getItem<string>('projectId') || (fallback ?? '0');
  }
  loadCurrentProjectName(): string {
    return this.visit?.projectName ?? this.loadChosenProjectName();
  }
  /** For the home page, which is also rendered below a page that shows another project. */
  loadChosenProjectName(): string {
    return this.getItem<string>('projectName') ?? '';
  }
  loadProjectSimpleName(): string {
    return this.getProjectRecentList().find((project) => this.isCurrentProject(project.id))?.simpleName ?? '';
  }
  isCurrentProject(projectId: Id | null | undefined): boolean {
    return sameId(projectId, this.loadProject());
  }
  hasChoose(): boolean {
    if (this.getTenantId() === '0') return false;
    return this.isEnterprisePortal() || Number(this.loadProject()) > 0;
  }

  /** Project ids, the last opened first. */
  saveProjectOrder(project: Project): void {
    const others = this.getProjectOrder().filter((id) => !sameId(id, project.id));
    this.setItem(this.tenantKey('projectOrder'), [project.id, ...others]);
  }
  getProjectOrder(): Id[] {
    return this.getItem<Id[]>(this.tenantKey('projectOrder')) ?? [];
  }
  saveProjectRecent(project: Project): void {
    const others = this.getProjectRecentList().filter(({ id }) => !sameId(id, project.id));
    this.setItem(this.tenantKey('projectRecent'), [project, ...others].slice(0, maxRecentProjects));
  }
  /** Renames a project in the list of recent ones. Without a name the project was deleted, so it is removed. */
  renameProject(projectId: Id, name?: string): void {
    const known = this.getProjectRecentList().map((one) => (sameId(one.id, projectId) ? { ...one, name } : one));
    this.setItem(
      this.tenantKey('projectRecent'),
      known.filter((one) => one.name),
    );
    // During a visit, the current project is not the one to which this name belongs.
    if (name && sameId(projectId, this.getItem<string>('projectId'))) this.setItem('projectName', name, false);
  }
  getProjectRecentList(): Project[] {
    return this.getItem<Project[]>(this.tenantKey('projectRecent')) ?? [];
  }

  /** `perUser` is false for records that are read before a user is logged in. */
  loadLocalConfig(tenantId: Id, perUser = true): LocalConfig | undefined {
    const config = this.getItem<LocalConfig>(this.localConfigKey(tenantId, perUser));
    return config && this.isVisiting(tenantId, perUser) ? { ...config, ...this.visit?.organisation } : config;
  }
  saveLocalConfig(config: LocalConfig, tenantId: Id, perUser = true): void {
    const { orgId, orgType } = this.tempConfig ?? {};
    // Callers store the whole record, including the organisation of a temporary visit. Store the original one instead.
    const isOfVisit = this.isVisiting(tenantId, perUser) && sameId(config.orgId, this.visit?.organisation.orgId);
    this.setItem(this.localConfigKey(tenantId, perUser), isOfVisit ? { ...config, orgId, orgType } : config);
  }
  private isVisiting(tenantId: Id, perUser: boolean): boolean {
    return perUser && this.visit !== undefined && this.isCurrentTenant(tenantId);
  }
  private localConfigKey(tenantId: Id, perUser: boolean): string {
    return perUser ? this.tenantKey('localConfig', tenantId) : `localConfig_${tenantId}`;
  }

  /** The difference between the tenant's settings and the client's defaults. */
  saveCustomConfig(difference: CustomConfig, tenantId: Id = this.getTenantId()): void {
    this.setItem(`customConfig_${tenantId}`, difference);
  }
  loadCustomConfig(tenantId: Id = this.getTenantId()): CustomConfig | undefined {
    return this.getItem(`customConfig_${tenantId}`);
  }

  /** Switches to another project temporarily, for example to open a message. */
  setTempProjectInfo(tenantId: Id, { orgId, orgType, name }: { orgId: Id; orgType: string; name: string }): void {
    const config = this.loadLocalConfig(tenantId);
    if (!config) {
      console.log('setTempProjectInfo, 配置不存在不处理');
      return;
    }
    const toProject = orgType === this.project;
    if (sameId(orgId, config.orgId) && toProject !== this.isEnterprisePortal()) {
      console.log('setTempProjectInfo, 是当前项目，不处理');
      return;
    }
    // After a second temporary project, return to the place that the user has chosen, not to the first one.
    this.tempConfig ??= config;
    this.visit = {
      projectId: String(orgId),
      projectName: name,
      portalType: toProject ? this.project : this.enterprise,
      organisation: { orgId, orgType },
    };
  }

  resetTempProjectInfo(_tenantId?: Id): void {
    this.endVisit();
  }

  /** Returns a function that restores the current temporary visit, if any. */
  rememberVisit(): () => void {
    const { visit, tempConfig } = this;
    return () => {
      Object.assign(this, { visit, tempConfig });
    };
  }

  /** Makes the user choose a project or the enterprise level again. */
  leaveProject(): void {
    this.savePortalType('');
    this.saveProject('', '');
  }

  forgetTenant(): void {
    this.saveTenant('0');
    this.saveLastTenant('0');
    this.saveTenantInfo(JSON.stringify({ value: {} }));
    this.savePortalType('');
  }

  /** After a logout from a project, the next login returns to it, except in tenants with the newer home page. */
  logout(): void {
    if (this.isEnterprisePortal() || this.isNewArchitecture()) this.forgetTenant();
    this.setNewArchitecture(false, this.getTenantId());
    this.saveLoginToken('', '0');
  }

  /** Deletes the current login and its selections. Other data about the device's users are kept. */
  resetData(): void {
    this.forgetTenant();
    this.saveProject('', '');
    this.removeItem('userInfo');
    this.saveLoginToken('', '0');
  }
}
