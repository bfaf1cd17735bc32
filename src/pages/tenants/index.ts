/*
 * Registers the lazily loaded tenant list under three names that open the same page.
 */
import { type FeatureRegistry, lazyPage } from '#/core/registry';

const choice = lazyPage(() => import('./TenantsPage'));

export const tenants = {
  pages: {
    TenantPage: choice,
    ChoosePage: choice,
    TenantSwitchPage: choice,
  },
  views: {},
  reducers: {},
} satisfies FeatureRegistry;
