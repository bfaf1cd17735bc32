/*
 * Re-exports the API and adds a version lookup by base and path.
 */
import { getAndUpdateModuleH5PackageVersion } from './api';

export * from './api';

export const getModuleH5PackageVersion = (base: string, path: string, localPath: string) =>
  getAndUpdateModuleH5PackageVersion(`${base}/${path}`, localPath);
