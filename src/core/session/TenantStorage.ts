import { type Id, sameId } from '../ids';
import type { Organisation, Portal, Project, UserTenant } from '../records';
import { AccountStorage } from './AccountStorage';

/** What the client keeps for one tenant; callers change what they own and store the whole record. */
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

/** Settings of a tenant by module key. */
export type CustomConfig = Record<string, unknown>;

const maxRecentProjects = 20;

/** Entries that say where the user works, and whose session it is. */
const placeKeys = ['memberId', 'tenantInfo', 'tenantId', 'portalType', 'projectId', 'projectName'];
const userKeys = ['loginToken', 'accountId', 'loginTokenExp', 'loginUserName', 'userInfo'];

/** Where a window stands for a while. */
interface Visit {
  projectId: string;
  projectName: string;
  portalType: string;
  organisation: Pick<LocalConfig, 'orgId' | 'orgType'>;
}

/** In which tenant, portal and project the user works. */
export class TenantStorage extends AccountStorage {
  /** Stands for the enterprise level, also where a project's id is expected. */
  readonly enterprise = 'MOBILE';
  readonly project = 'PROJECT';

  /** The tenant picked before one of its projects is chosen. */
  tempTenantInfo: { value: UserTenant } | null | undefined;
  /** Set while the client stands in another project only to open something there: the settings to return to. */
  tempConfig: LocalConfig | undefined;
  /** Never stored: a reload leads back, and other windows stay where they are. */
  private visit: Visit | undefined;
  tempProjectTenantId: Id | undefined;
  isEnterprise: boolean | undefined;
  /** Organisations by tenant. */
  orgData: Record<string, Organisation[]> | undefined;
  external: boolean | undefined;
  externalEnterpriseDisabled: boolean | undefined;
  /** Icon names by module code. */
  moduleIcon: Record<string, string> | undefined;
  /** When the tenant's data was last renewed, in milliseconds. */
  lastUpdataData = 0;
  onOrgUpdate: ((projectId: string) => void) | undefined;
  syncTenantData: (() => void) | undefined;
  /** The tenant's settings as the server holds them. */
  customConfig: CustomConfig | undefined;

  protected override identity(): string {
    const chosen = placeKeys.slice(2, 5).map((key) => this.getItem(key));
    return [super.identity(), ...chosen].join();
  }

  /** The way back to this place, for a switch that is refused halfway. */
  rememberPlace(keys: readonly string[] = placeKeys): () => void {
    const entries = keys.map((key) => [key, this.getItem(key)] as const);
    const { visit, tempConfig, customConfig, external, externalEnterpriseDisabled, moduleIcon } = this;
    return () => {
      for (const [key, value] of entries) this.setItem(key, value);
      Object.assign(this, { visit, tempConfig, customConfig, external, externalEnterpriseDisabled, moduleIcon });
    };
  }

  /** The way back to this user and his place, for a login that fails after it has begun. */
  rememberUser(): () => void {
    return this.rememberPlace([...userKeys, ...placeKeys]);
  }

  private endVisit(): void {
    this.visit = undefined;
    this.tempConfig = undefined;
  }

  override saveLoginToken(token: string, accountId: Id = '0'): void {
    if (!token) this.endVisit();
    super.saveLoginToken(token, accountId);
  }

  protected tenantKey(key: string, tenantId: Id = this.loadLastTenant()): string {
    return this.userKey(`${key}_${tenantId}`);
  }

  /** A key whose value holds for the current project and user only. */
  makeProjectLevelKey(key: string): string {
    return this.tenantKey(`${key}_${this.loadProject()}`);
  }

  /** "0" means none. */
  saveLastTenant(tenantId: Id): void {
    this.endVisit();
    this.setItem('tenantId', String(tenantId));
  }
  loadLastTenant(): string {
    return this.getItem<string>('tenantId') || '0';
  }
  getTenantId(): string {
    return this.loadLastTenant();
  }
  isCurrentTenant(tenantId: Id | null | undefined): boolean {
    return sameId(tenantId, this.loadLastTenant());
  }
  /** Whether the user can go on to another one. */
  hasSeveralTenants(): boolean {
    return (this.loadUserInfo()?.accountInfo?.userTenants?.length ?? 0) > 1;
  }

  /** The user's member id in the current tenant, "0" when none. */
  saveTenant(memberId: Id): void {
    this.setItem('memberId', String(memberId));
  }
  loadTenant(): string {
    return this.getItem<string>('memberId') || '0';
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

  /** Whether the tenant has the newer home. */
  setNewArchitecture(flag: boolean, tenantId: Id): void {
    this.setItem(`newArchitecture_${tenantId}`, flag);
  }
  isNewArchitecture(): boolean {
    return this.getItem<boolean>(`newArchitecture_${this.loadLastTenant()}`) ?? false;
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

  /** "PROJECT", the enterprise value, or empty for none. */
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
  /** The enterprise value on the enterprise level, unless only a real project will do. */
  loadProject(fallback: string | null = null, projectOnly = false): string {
    if (this.isEnterprisePortal()) return projectOnly ? (fallback ?? '') : this.enterprise;
    return this.visit?.projectId || this.getItem<string>('projectId') || (fallback ?? '0');
  }
  loadCurrentProjectName(): string {
    return this.visit?.projectName ?? this.loadChosenProjectName();
  }
  /** For the home, which is also drawn while a page above it shows something of another project. */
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
    if (this.loadLastTenant() === '0') return false;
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
  /** A project has got another name, or none because it is gone. */
  renameProject(projectId: Id, name?: string): void {
    const known = this.getProjectRecentList().map((one) => (sameId(one.id, projectId) ? { ...one, name } : one));
    this.setItem(
      this.tenantKey('projectRecent'),
      known.filter((one) => one.name),
    );
    if (name && this.isCurrentProject(projectId)) this.setItem('projectName', name, false);
  }
  getProjectRecentList(): Project[] {
    return this.getItem<Project[]>(this.tenantKey('projectRecent')) ?? [];
  }

  /** `perUser` is false for records that are read before anybody is logged in. */
  loadLocalConfig(tenantId: Id, perUser = true): LocalConfig | undefined {
    const config = this.getItem<LocalConfig>(this.localConfigKey(tenantId, perUser));
    return config && this.isVisiting(tenantId, perUser) ? { ...config, ...this.visit?.organisation } : config;
  }
  saveLocalConfig(config: LocalConfig, tenantId: Id, perUser = true): void {
    const { orgId, orgType } = this.tempConfig ?? {};
    // Callers change what they own and store the rest as they have read it, also where the visit leads.
    const isOfVisit = this.isVisiting(tenantId, perUser) && sameId(config.orgId, this.visit?.organisation.orgId);
    this.setItem(this.localConfigKey(tenantId, perUser), isOfVisit ? { ...config, orgId, orgType } : config);
  }
  private isVisiting(tenantId: Id, perUser: boolean): boolean {
    return perUser && this.visit !== undefined && this.isCurrentTenant(tenantId);
  }
  private localConfigKey(tenantId: Id, perUser: boolean): string {
    return perUser ? this.tenantKey('localConfig', tenantId) : `localConfig_${tenantId}`;
  }

  /** How the tenant's settings differ from the client's own. */
  saveCustomConfig(difference: CustomConfig, tenantId: Id = this.loadLastTenant()): void {
    this.setItem(`customConfig_${tenantId}`, difference);
  }
  loadCustomConfig(tenantId: Id = this.loadLastTenant()): CustomConfig | undefined {
    return this.getItem(`customConfig_${tenantId}`);
  }

  /** Stands in another project for a while, for example to open a message. */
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
    // From one temporary project to the next, the way back still leads to where the user chose to be.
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

  /** The way back to where the user stands, on a visit or at home. */
  rememberVisit(): () => void {
    const { visit, tempConfig } = this;
    return () => {
      Object.assign(this, { visit, tempConfig });
    };
  }

  /** The user is to choose anew where he stands in his tenant. */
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

  /** On the project level of an older tenant the next login returns to the same project. */
  logout(): void {
    if (this.isEnterprisePortal() || this.isNewArchitecture()) this.forgetTenant();
    this.setNewArchitecture(false, this.loadLastTenant());
    this.saveLoginToken('', '0');
  }

  /** Forgets the current login with all that was chosen in it; what the device remembers of its users stays. */
  resetData(): void {
    this.forgetTenant();
    this.saveProject('', '');
    this.removeItem('userInfo');
    this.saveLoginToken('', '0');
  }
}
