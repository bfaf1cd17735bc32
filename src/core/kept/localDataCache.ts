import type { Id } from '#/core/ids';
import { storage } from '#/core/session';

/** Small values that are stored on the device for each tenant, in the tenant's local configuration. */
export const LocalDataCache = {
  /** A null value removes the key. */
  setData(key: string, value: unknown, tenantId?: Id | null): void {
    const tenant = tenantId || storage.getTenantId();
    const config = storage.loadLocalConfig(tenant);
    const { [key]: _, ...others } = config?.localDataCache ?? {};
    const localDataCache = value === null || value === undefined ? others : { ...others, [key]: value };
    storage.saveLocalConfig({ ...config, localDataCache }, tenant);
  },

  /** Returns the default also for a stored false, 0 or empty text. */
  getData<T>(key: string, defaultValue: T, tenantId?: Id | null): T {
    const config = storage.loadLocalConfig(tenantId || storage.getTenantId());
    return (config?.localDataCache?.[key] as T) || defaultValue;
  },
};

const ofProject = (key: string, projectId: Id = storage.loadProject()) => `${key}_${projectId}`;

/** The project to which a value belongs. The user may have left it before the value arrives. */
export interface ProjectPlace {
  projectId: Id;
  tenantId: Id;
}

export const presentProject = (): ProjectPlace => ({
  projectId: storage.loadProject(),
  tenantId: storage.getTenantId(),
});

export const LocalDataCacheProject = {
  ...LocalDataCache,
  setProjectData: (key: string, value: unknown, place?: ProjectPlace): void =>
    LocalDataCache.setData(ofProject(key, place?.projectId), value, place?.tenantId),
  getProjectData: <T>(key: string, defaultValue: T, place?: ProjectPlace): T =>
    LocalDataCache.getData(ofProject(key, place?.projectId), defaultValue, place?.tenantId),
};

export const LocalDataCacheModule = {
  ...LocalDataCache,
  setModuleData: (key: string, moduleName: string, value: unknown): void =>
    LocalDataCache.setData(ofProject(`${key}_${moduleName}`), value),
  getModuleData: <T>(key: string, moduleName: string, defaultValue: T): T =>
    LocalDataCache.getData(ofProject(`${key}_${moduleName}`), defaultValue),
};
