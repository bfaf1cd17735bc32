import { type FeatureRegistry, lazyPage } from '#/core/registry';

const choice = lazyPage(() => import('./TenantsPage'));
const entered = lazyPage(() => import('./EnteredPage'));

export const tenants: FeatureRegistry = {
  pages: {
    TenantPage: choice,
    ChoosePage: choice,
    TenantSwitchPage: choice,
    HomePage: entered,
    ProjectHomePage: entered,
    EnterpriseHomePage: entered,
  },
  views: {},
  reducers: {},
};
