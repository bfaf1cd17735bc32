import { loadFolder } from '../../loadFolder';
import type { Role } from '../accounts';
import type { MenuSeed } from '../menus';

export interface ModuleRecord {
  id: string;
  code: string;
  name: string;
  extData: Record<string, unknown>;
  /** Where the module is available: in projects, for the whole enterprise, or both. */
  levels: ('PROJECT' | 'ENTERPRISE')[];
  /** The roles that can use it. By default, everyone can. */
  roles?: Role[];
}

/** The rights of each role, by target. */
export type Rights = Partial<Record<Role, Record<string, string[]>>>;

/** What a feature adds to the portals. Each file in this folder exports it as `feature`. */
export interface Feature {
  modules: ModuleRecord[];
  /** Rights by module code. */
  rights?: Record<string, Rights>;
  /** Targets whose rights apply only in some projects. */
  onlyIn?: Record<string, string[]>;
  /** Entries of the project menu. Each is added at the end of its parent. */
  menu?: MenuSeed[];
  /** Entries of the enterprise's menu. */
  enterpriseMenu?: MenuSeed[];
  /** Settings for its modules, by tenant. */
  settings?: Record<string, object>;
  /** Master data, by the name of the dictionary. */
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

/** The rights of a role in one module, in the format that the client stores. */
export function moduleRights(moduleCode: string, role: Role, projectId?: string) {
  const feature = features.find((one) => one.rights?.[moduleCode]?.[role]);
  return Object.entries(feature?.rights?.[moduleCode]?.[role] ?? {})
    .filter(([target]) => !projectId || feature?.onlyIn?.[target]?.includes(projectId) !== false)
    .map(([authTargetCode, actionRights]) => ({ authTargetCode, actionRights }));
}

/** True if the role has one of the rights on a target, in any module. */
export const holdsRight = (role: Role, target: string, rights: string[]) =>
  features
    .flatMap((one) => Object.values(one.rights ?? {}))
    .some((one) => one[role]?.[target]?.some((right) => rights.includes(right)));
