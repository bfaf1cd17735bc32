/*
 * Shows a tab for each module of the fixed configuration, and passes the module's key on to the
 * page in that tab.
 */
import { useState } from 'react';
import { t } from '#/core/i18n';
import type { Navigator } from '#/core/session';
import { TenantCustomConfig } from '#/core/tenantConfig';
import { TopTabLayoutLocalPage } from '#/shell/menu/layout';

const tabs = () =>
  Object.keys(TenantCustomConfig.fixedCustomConfig()).map((moduleKey) => {
    // A module without a title is labelled with its key.
    const { title } = TenantCustomConfig.customConfig(moduleKey);
    return { id: moduleKey, name: t(String(title || moduleKey)), type: 'ModuleConfigPage', moduleKey };
  });

/** The tenant's settings, module by module. */
export default function CustomConfigPage({ navigation }: { navigation: Navigator }) {
  // The tabs are made once, when the page opens, so `menuItem` stays the same object in later
  // renders.
  const [menuItem] = useState(() => ({ children: tabs() }));
  return (
    <TopTabLayoutLocalPage
      navigation={navigation}
      route={{ params: { title: t('移动端租户配置管理') } }}
      menuItem={menuItem}
    />
  );
}
