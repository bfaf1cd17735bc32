import { t } from '../i18n';
import type { Id } from '../ids';
import { logError } from '../log';
import { readSettings } from '../readSettings';
import { storage } from '../session';
import { inUserTexts } from '../settingTexts';
import { type ModuleConfig, type ModuleKey, moduleDefaults } from './defaults';
import { getDiff, isSettings, mergeLayers, type Settings } from './merge';

export type { ModuleConfig, ModuleKey } from './defaults';

/**
 * Returns the settings of a module: the defaults, overridden by those of the caller, and these by those of the tenant.
 * By default it is the current tenant.
 */
function customConfig<Key extends ModuleKey>(key: Key, override?: object, tenantId?: Id): ModuleConfig<Key>;
function customConfig(key?: string, override?: object): Settings;
function customConfig(key = '', override?: object, tenantId?: Id): Settings {
  if (!isModuleKey(key)) return {};
  return mergeLayers(moduleDefaults[key](), override, inUserTexts(serverCustomConfig(tenantId)[key]));
}

/** The title of an entry in the user's language. If a tenant's entry has no title, the default one applies. */
const titleOf = <Key extends ModuleKey, Section extends keyof ModuleConfig<Key>>(
  key: Key,
  section: Section,
  entry: keyof ModuleConfig<Key>[Section],
): string => {
  const titleIn = (config: object): string | undefined => Object(Object(config)[section])[entry]?.title;
  return t(titleIn(customConfig(key)) || titleIn(moduleDefaults[key]()) || '');
};

const isModuleKey = (key: string): key is ModuleKey => Object.hasOwn(moduleDefaults, key);

/** The settings that a tenant has changed, by module key. */
const serverCustomConfig = (tenantId?: Id): Settings => readSettings(storage.loadCustomConfig(tenantId));

const fixedCustomConfig = (): Settings =>
  Object.fromEntries(Object.entries(moduleDefaults).map(([key, build]) => [key, build()]));

/** Stores the changes of the latest configuration from the server, unless it is malformed. Null means no changes. */
function saveCustomConfig(tenantId?: string): void {
  try {
    const fetched: unknown = storage.customConfig;
    if (!isSettings(fetched)) throw new TypeError('The configuration is not a record.');
    const settled = Object.entries(fetched).filter(([, settings]) => settings !== null);
    const malformed = settled.filter(([key, settings]) => isModuleKey(key) && !isSettings(settings));
    if (malformed.length)
      throw new TypeError(`These modules have no record: ${malformed.map(([key]) => key).join(', ')}`);
    const given = Object.fromEntries(settled);
    const difference = getDiff(given, fixedCustomConfig());
    // Safety is based on the settings of quality, so a value for safety can equal the default and still be a change.
    if (given.safetyConfig) difference.safetyConfig = given.safetyConfig;
    storage.saveCustomConfig(difference, tenantId);
  } catch (error) {
    logError('在保存自定义配置时发生错误:', error);
  }
}

const of =
  <Key extends ModuleKey>(key: Key) =>
  (override?: object): ModuleConfig<Key> =>
    customConfig(key, override);

const planCustomConfig = of('planConfig');
const qualityCustomConfig = of('qualityConfig');

export const TenantCustomConfig = {
  customConfig,
  titleOf,
  commonCustomConfig: of('commonConfig'),
  planCustomConfig,
  qualityCustomConfig,
  /** The tenant's settings for quality also apply to safety, unless there are separate ones. */
  safetyCustomConfig: (override?: object) => customConfig('safetyConfig', qualityCustomConfig(override)),
  facilityCustomConfig: of('facilityConfig'),
  fixPointCustomConfig: of('Tellan_Patrol_Record_For_Mobile'),
  patrolInspectionCustomConfig: of('Tellan_Project_Patrol_Inspection_For_Mobile'),
  monthlyQuarterlyConfig: (monthly: boolean, override?: object) =>
    customConfig(monthly ? 'Tellan_Monthly_Inspection_For_Mobile' : 'Tellan_Quarterly_Inspection_For_Mobile', override),
  constructionLogConfig: of('Tellan_Construction_Log_For_Mobile'),
  galleryCustomConfig: of('Tellan_Gallery_For_Mobile'),
  localPhotoCustomConfig: of('Tellan_Local_Photo'),
  signInCustomConfig: of('Tellan_Staff_Sign_In_For_Mobile'),

  isPlanV2: () => planCustomConfig().flow.isV2,
  planAllOnly: () => planCustomConfig().entry.planAllOnly ?? false,
  planProcessListPage: () => planCustomConfig().entry.listPageName,

  fixedCustomConfig,
  serverCustomConfig,
  saveCustomConfig,
  userNewTheme: () => false,
};
