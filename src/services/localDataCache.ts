import type { Id } from '#/core/ids';
import { storage } from '#/core/session';

/** Small values kept on the device per tenant, inside the tenant's local configuration. */
export class LocalDataCache {
  /** A null value removes the key. */
  static setData(key: string, value: unknown, tenantId?: Id | null): void {
    const tenant = tenantId || storage.loadLastTenant();
    const config = storage.loadLocalConfig(tenant);
    const { [key]: _, ...others } = config?.localDataCache ?? {};
    const localDataCache = value === null || value === undefined ? others : { ...others, [key]: value };
    storage.saveLocalConfig({ ...config, localDataCache }, tenant);
  }

  /** A stored false, 0 or empty text reads as the default. */
  static getData<T>(key: string, defaultValue: T, tenantId?: Id | null): T {
    const config = storage.loadLocalConfig(tenantId || storage.loadLastTenant());
    return (config?.localDataCache?.[key] as T) || defaultValue;
  }
}

export class LocalDataCacheProject extends LocalDataCache {
  private static key = (key: string) => `${key}_${storage.loadProject()}`;

  static setProjectData(key: string, value: unknown): void {
    LocalDataCache.setData(LocalDataCacheProject.key(key), value);
  }

  static getProjectData<T>(key: string, defaultValue: T): T {
    return LocalDataCache.getData(LocalDataCacheProject.key(key), defaultValue);
  }
}

export class LocalDataCacheModule extends LocalDataCache {
  private static key = (key: string, moduleName: string) => `${key}_${moduleName}_${storage.loadProject()}`;

  static setModuleData(key: string, moduleName: string, value: unknown): void {
    LocalDataCache.setData(LocalDataCacheModule.key(key, moduleName), value);
  }

  static getModuleData<T>(key: string, moduleName: string, defaultValue: T): T {
    return LocalDataCache.getData(LocalDataCacheModule.key(key, moduleName), defaultValue);
  }
}
