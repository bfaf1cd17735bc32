import { type Id, sameId } from '../ids';
import type { MenuItem, ModuleRecord } from '../records';
import { RightsSet } from './RightsSet';
import { TenantStorage } from './TenantStorage';

/** The menus and modules of an organisation. Each list contains a single map. */
export interface AvailableEntries {
  /** By menu id. The entry without a parent is also stored under "root". */
  availableMenus: [Record<string, MenuItem>];
  /** By module code. */
  availableModules: [Record<string, ModuleRecord>];
  /** Names of the entries that need a network, by menu id. */
  onlineOnlyMenus: [Record<string, string>];
}

type ProjectRights = Partial<AvailableEntries> & Record<string, unknown>;

/** The user's rights, by project. */
export class RightsStorage extends TenantStorage {
  /** The highest versions in menu codes, offline rules and badge codes that this client supports. */
  readonly menuVersion = 2;
  readonly offlineVersion = 1;
  readonly badgeVersion = 1;

  projectAuthority: RightsSet | undefined;
  partnerRights: RightsSet | undefined;
  /** The project whose menus were loaded last. It becomes the current project only afterwards. */
  private enteredProject: string | undefined;

  override saveLoginToken(token: string, accountId: Id = '0'): void {
    if (!sameId(accountId, this.getUserId())) this.partnerRights = undefined;
    super.saveLoginToken(token, accountId);
  }

  private allRights(): Record<string, ProjectRights> {
    return this.getItem<Record<string, ProjectRights>>(this.userKey('actionRights')) ?? {};
  }

  /** Empty rights remove the code. Without a code nothing changes, but earlier changes are saved. */
  setActionRights(code: string | null, rights: string[] | null, save = true, projectId: Id | null = null): void {
    const key = String(projectId ?? this.loadProject());
    const all = this.allRights();
    const { [code ?? '']: _old, ...others } = all[key] ?? {};
    const changed = code && rights?.length ? { ...others, [code]: rights } : others;
    this.storeRights({ ...all, [key]: changed }, key, save);
  }

  setActionRightsAll(projectId: Id, entries: Partial<AvailableEntries>): void {
    const key = String(projectId);
    const all = this.allRights();
    if (entries.availableMenus) this.enteredProject = key;
    this.storeRights({ ...all, [key]: { ...all[key], ...entries } }, key, true);
  }

  private storeRights(all: Record<string, ProjectRights>, changed: string, save: boolean): void {
    // Keep only the rights of places in use. They are needed: without its menus, the home page is empty.
    const kept = [this.enterprise, this.loadProject(), this.enteredProject, changed];
    const entries = Object.entries(all).filter(([key]) => this.tempConfig || kept.includes(key));
    this.setItem(this.userKey('actionRights'), Object.fromEntries(entries), save);
  }

  /** Returns the stored rights. Without a code, returns a set of the given rights. */
  loadAuthority<K extends keyof AvailableEntries>(
    code: K,
    fallback?: null,
    projectId?: Id | null,
  ): RightsSet<AvailableEntries[K][0]> | undefined;
  loadAuthority(code: null, rights?: string[] | null): RightsSet;
  loadAuthority(code: string | null, fallback?: string[] | null, projectId?: Id | null): RightsSet | undefined;
  loadAuthority(code: string | null, fallback?: string[] | null, projectId?: Id | null): unknown {
    if (code === null) return new RightsSet(fallback ?? []);
    const rights = this.allRights()[String(projectId ?? this.loadProject())]?.[code];
    return Array.isArray(rights) ? new RightsSet(rights) : fallback ? new RightsSet(fallback) : undefined;
  }

  loadAuthorityWithDefault(code: string, fallback: string[] = [], projectId?: Id | null): RightsSet {
    return this.loadAuthority(code, fallback, projectId) ?? new RightsSet(fallback);
  }

  /**
   * Returns an entry of the current organisation's menu. With `withChildren`, returns the top level for an unknown id.
   */
  findOrgMenuItem = (menuId: Id | null | undefined, withChildren = false): Partial<MenuItem> | undefined => {
    const menus = this.loadAuthority('availableMenus')?.items[0] ?? {};
    const item = menus[String(menuId)];
    if (!withChildren) return item;
    if (item) return { ...item, children: item.children ?? [] };
    const top = Object.entries(menus).filter(([key, { parentId }]) => key !== 'root' && !parentId);
    return { children: top.map(([, { id }]) => id) };
  };
}
