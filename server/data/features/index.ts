import { loadFolder } from '../../loadFolder';
import type { Role } from '../accounts';
import type { MenuSeed } from '../menus';

export interface ModuleRecord {
  id: string;
  code: string;
  name: string;
  extData: Record<string, unknown>;
  /** Where it is held: on projects, by the enterprise as a whole, or both. */
  levels: ('PROJECT' | 'ENTERPRISE')[];
  /** Who holds it; everybody if it does not say. */
  roles?: Role[];
}

/** What each kind of person may do, by the target that the right is about. */
export type Rights = Partial<Record<Role, Record<string, string[]>>>;

/** What one feature adds to the portals: a file of this folder exports it as `feature`. */
export interface Feature {
  modules: ModuleRecord[];
  /** Rights by module code. */
  rights?: Record<string, Rights>;
  /** Targets on which rights are held in some projects only. */
  onlyIn?: Record<string, string[]>;
  /** Entries of the project menu; each goes to the end of the parent that it names. */
  menu?: MenuSeed[];
  /** Entries of the enterprise's menu. */
  enterpriseMenu?: MenuSeed[];
  /** What tenants have settled for its modules, by tenant. */
  settings?: Record<string, object>;
  /** Master data by the name of its dictionary. */
  dictionaries?: Record<string, DictionaryEntry[]>;
}

export interface DictionaryEntry {
  id: number | string;
  name?: string;
  [member: string]: unknown;
}

const features = loadFolder<{ feature: Feature }>(__dirname).map(({ module }) => module.feature);

export const modules = features.flatMap((one) => one.modules);

export const featureMenu = features.flatMap((one) => one.menu ?? []);

export const featureEnterpriseMenu = features.flatMap((one) => one.enterpriseMenu ?? []);

export const featureSettings = (tenantId: string): object =>
  Object.assign({}, ...features.map(({ settings }) => settings?.[tenantId]));

export const featureDictionaries = Object.assign({}, ...features.map((one) => one.dictionaries)) as Record<
  string,
  DictionaryEntry[]
>;

/** What a person may do in one module, as the client stores it. */
export function moduleRights(moduleCode: string, role: Role, projectId?: string) {
  const feature = features.find((one) => one.rights?.[moduleCode]?.[role]);
  return Object.entries(feature?.rights?.[moduleCode]?.[role] ?? {})
    .filter(([target]) => !projectId || feature?.onlyIn?.[target]?.includes(projectId) !== false)
    .map(([authTargetCode, actionRights]) => ({ authTargetCode, actionRights }));
}

/** Whether that kind of person holds one of the rights on a target, in whatever module. */
export const holdsRight = (role: Role, target: string, rights: string[]) =>
  features
    .flatMap((one) => Object.values(one.rights ?? {}))
    .some((one) => one[role]?.[target]?.some((right) => rights.includes(right)));
