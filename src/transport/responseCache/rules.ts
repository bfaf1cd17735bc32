import type { RequestOptions } from '../request';

/** Reads that change rarely and are asked for at every start or change of project. */
const rules: { path: RegExp; method?: RequestOptions['method'] }[] = [
  { path: /\/app\/portals\/menus\/byPortalType/ },
  { path: /\/admin\/depts\/queryByDataScopeWithRoot/ },
  { path: /\/admin\/depts\/members\/userId\/.*\/external/ },
  // Lists of firms have copies of their own, among which the newest answers.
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
