/*
 * Builds the entries of the settings page from a group of local rows and the rows of a menu.
 * Labels are translated when loadSections runs, because the entries with names are made by
 * functions.
 */
import { EditionConfig } from '#/core/edition';
import { t } from '#/core/i18n';
import type { Id } from '#/core/ids';
import { storage } from '#/core/session';
import { refuseOffline } from '#/shell/menu';
import { childrenOf, findSetting, type SettingEntry } from '#/shell/settingRows';

const switchTenant = (): SettingEntry => ({
  type: 'SwitchTenantItemView',
  id: 'id_SwitchTenantItemView',
  name: t('切换租户'),
  icon: 'icon_setting_change_project.png',
  local: true,
});

const unsubscribe = (): SettingEntry => ({
  type: 'UnsubscribeItemView',
  id: 'id_ScanPageItem',
  name: t('注销账号'),
  icon: 'icon_setting_about_us.png',
  local: true,
});

const otherProjects = (): SettingEntry => ({
  type: 'SettingRowItemView',
  id: 'id_ProjectsPage',
  name: t('项目中心'),
  icon: 'icon_main_drawer_project',
  local: true,
  // It returns true even when refuseOffline stops the navigation. The tenant and member ids are
  // read at the time of the press, not when the list is built.
  onPress: () => {
    const params = { tenantId: storage.getTenantId(), id: storage.getMemberId() };
    if (!refuseOffline()) storage.pushNext(null, 'ProjectsPage', params);
    return true;
  },
});

/**
 * This can be a constant, as it has no name to translate.
 */
const logOut: SettingEntry = { type: 'LogoutItemView', id: 'id_LogoutItemView', local: true };

/**
 * The client's own settings, followed by those of the portal's menu. If there is no menu, the user can still change
 * projects and log out.
 */
export const loadSections = (menu: Id | SettingEntry[] | undefined, offersTenants: boolean): SettingEntry[] => {
  // This may be empty, but the group that holds it is still added as the first entry.
  const own = [
    ...(offersTenants && storage.hasSeveralTenants() ? [switchTenant()] : []),
    ...(EditionConfig.isUnsubscribeAccount() ? [unsubscribe()] : []),
  ];
  // An array is used as it is, an id is replaced by the children of its setting, and undefined
  // gives no entries. An empty result of any kind leads to the fallback rows below.
  const entries = Array.isArray(menu) ? menu : menu === undefined ? [] : childrenOf(findSetting(menu));
  return [
    { type: 'SettingGroupView', id: 'id_CommonGroupView', local: true, children: own },
    ...(entries.length ? entries : [otherProjects(), logOut]),
  ];
};
