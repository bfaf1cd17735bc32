import { getAndUpdateModuleH5PackageVersion } from './api/webPackage';

export * from './api/webPackage';

export const getModuleH5PackageVersion = (base: string, path: string, localPath: string) =>
  getAndUpdateModuleH5PackageVersion(`${base}/${path}`, localPath);
