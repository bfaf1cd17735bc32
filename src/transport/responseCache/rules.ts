import type { RequestOptions } from '../request';

/** Requests whose replies rarely change, and which are sent at every start or change of project. */
const rules: { path: RegExp; method?: RequestOptions['method'] }[] = [
  { path: /\/app\/portals\/menus\/byPortalType/ },
  { path: /\/admin\/depts\/queryByDataScopeWithRoot/ },
  { path: /\/admin\/depts\/members\/userId\/.*\/external/ },
  // Lists of companies have copies in the offline store, of which the latest is used.
  { path: /\/pmbasic\/projects\/.*\/coperationCorps(?!\/list)/ },
  { path: /\/uaa\/auths\/moduleAuthTargets\/Tellan_Offline_Setting_For_Mobile/ },
  { path: /\/uaa\/auths\/availableModules/ },
  { path: /\/uaa\/auths\/moduleAuthTargets\/EmergencyMessageListProjectModuleForMobile/ },
  { path: /\/basis\/sysconfig\/configs\/global_page_watermark/ },
  { path: /\/basis\/sysconfig\/configs\/external\.enterprise\.disabled/ },
  { path: /\/construction-basic\/tenantConfig/ },
  { path: /\/statistic\/watermarkContentSetting\/list/ },
  { path: /\/statistic\/watermarkSetting\/list/ },
  { path: /\/app\/modules\/queryByCodes/, method: 'POST' },
];

export const isCached = (path: string, { method }: RequestOptions): boolean =>
  rules.some((rule) => method === (rule.method ?? 'GET') && rule.path.test(path));
