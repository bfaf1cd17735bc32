/** The settings page and its rows. They are loaded together, so that all rows appear at once. */
export { MySettingPage } from './page/MySettingPage';
export { MySettingPageV5 } from './page/MySettingPageV5';
export { SettingsScreen } from './page/SettingsScreen';
export {
  ChangePwdItemView,
  SettingRowItemView,
  SwitchTenantItemView,
  ThirdRowItemView,
  UnsubscribeItemView,
} from './rows/actions';
export { CleanItemView } from './rows/CleanItemView';
export { BottomRadiusItemView, SpaceItemViewV6, TopRadiusItemView } from './rows/cardEnds';
export { CleanStorageItemView, LogoutItemView, LogoutItemViewV5, LogoutItemViewV6 } from './rows/logoutViews';
export { ScanItemView } from './rows/ScanItemView';
export { SettingGroupView } from './rows/SettingGroupView';
export { UpgradeItemView } from './rows/UpgradeItemView';
