/*
 * Registers the pages and views of the settings under the names by which the rest of the app finds
 * them. The code behind a name is imported lazily, so this module itself stays small. Several
 * names may lead to the same component: older page names and the V6 row names are mostly further
 * keys for an existing entry. The views are merged from the two row lists, where a name present in
 * both would be taken from the newer one. `satisfies` checks the shape but keeps the exact keys in
 * the type.
 */
import { type FeatureRegistry, lazyPage, lazyParts } from '#/core/registry';

/**
 * Picks one export of `./parts` by name. The key in the registry and the name of the export are
 * independent: `SettingPage` and `MySettingPage` both load the export `MySettingPage`. When an
 * export is renamed, change the argument and keep the key, because menus refer to the key.
 */
const part = lazyParts(() => import('./parts'));

/** Rows that a portal's menu can place on the settings page by name. */
const SettingItemViews = {
  SettingRowItemView: part('SettingRowItemView'),
  CleanItemView: part('CleanItemView'),
  LogoutItemView: part('LogoutItemView'),
  LogoutItemViewV5: part('LogoutItemViewV5'),
  UpgradeItemView: part('UpgradeItemView'),
  SettingGroupView: part('SettingGroupView'),
  ChangePwdItemView: part('ChangePwdItemView'),
  CleanStorageItemView: part('CleanStorageItemView'),
  SwitchTenantItemView: part('SwitchTenantItemView'),
  ThirdRowItemView: part('ThirdRowItemView'),
  ScanItemView: part('ScanItemView'),
  UnsubscribeItemView: part('UnsubscribeItemView'),
  TopRadiusItemView: part('TopRadiusItemView'),
  BottomRadiusItemView: part('BottomRadiusItemView'),
};

/** The newer home uses the same rows under names of its own. */
const newerItemViews = {
  BottomRadiusItemViewV6: SettingItemViews.BottomRadiusItemView,
  ChangePwdItemViewV6: SettingItemViews.ChangePwdItemView,
  LogoutItemViewV6: part('LogoutItemViewV6'),
  ScanItemViewV6: SettingItemViews.ScanItemView,
  SettingGroupViewV6: SettingItemViews.SettingGroupView,
  SettingRowItemViewV6: SettingItemViews.SettingRowItemView,
  SpaceItemViewV6: part('SpaceItemViewV6'),
  TopRadiusItemViewV6: SettingItemViews.TopRadiusItemView,
  UnsubscribeItemViewV6: SettingItemViews.UnsubscribeItemView,
  UpgradeItemViewV6: SettingItemViews.UpgradeItemView,
};

/**
 * Used twice below, since `ModuleConfigPage` is registered both as a page to navigate to and as a
 * view to embed.
 */
const moduleConfig = lazyParts(() => import('./system/customConfig/ModuleConfigPage'));

/** Test pages for support and developers. Older names open the page that now contains the test. */
const components = lazyPage(() => import('./system/trials/ComponentDemoPage'));
/**
 * Shared by `H5DemoPage`, `JSApiDemoPage` and `OfflineDemoPage`, so a change to this import
 * affects all three names.
 */
const webPages = lazyPage(() => import('./system/trials/H5DemoPage'));
/**
 * Opened under two names as well, `NetworkDemoPage` and `JenkinsDemoPage`.
 */
const network = lazyPage(() => import('./system/trials/NetworkDemoPage'));

/** The user's own tab, the account, and information about the client. */
export const settings = {
  pages: {
    MySettingPage: part('MySettingPage'),
    MySettingPageV5: part('MySettingPageV5'),
    SettingPage: part('MySettingPage'),
    SettingsScreen: part('SettingsScreen'),
    ChangePasswordPage: lazyPage(() => import('./password/ChangePasswordPage')),
    ForgotPage: lazyPage(() => import('./password/ForgotPage')),
    UnsubscribePage: lazyPage(() => import('./info/UnsubscribePage')),
    AboutPage: lazyPage(() => import('./info/AboutPage')),
    FeedbackPage: lazyPage(() => import('./info/FeedbackPage')),
    UseImagePage: lazyPage(() => import('./info/UseImagePage')),
    PortalDemoPage: lazyPage(() => import('./system/PortalDemoPage')),
    DeviceInfoPage: lazyPage(() => import('./system/DeviceInfoPage')),
    TenantConfigPage: lazyPage(() => import('./system/TenantConfigPage')),
    FacilityTenantConfigPage: lazyPage(() => import('./system/FacilityTenantConfigPage')),
    UpdateConfigPage: lazyPage(() => import('./system/UpdateConfigPage')),
    CustomConfigPage: lazyPage(() => import('./system/customConfig/CustomConfigPage')),
    ModuleConfigPage: moduleConfig('ModuleConfigPage'),
    ComponentDemoPage: components,
    CameraDemoPage: components,
    BLEDemoPage: components,
    Ins360CameraDemoPage: lazyPage(() => import('./system/trials/Ins360CameraDemoPage')),
    RobotDemoPage: lazyPage(() => import('./system/trials/RobotDemoPage')),
    H5DemoPage: webPages,
    JSApiDemoPage: webPages,
    OfflineDemoPage: webPages,
    NetworkDemoPage: network,
    JenkinsDemoPage: network,
  },
  views: {
    ...SettingItemViews,
    ...newerItemViews,
    ModuleConfigPage: moduleConfig('ModuleConfigPage'),
    DemoDebugView: lazyParts(() => import('./system/trials/DemoDebugView'))('DemoDebugView'),
  },
  reducers: {},
} satisfies FeatureRegistry;
