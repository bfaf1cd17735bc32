/** What the rows of the settings are made of; features add rows of their own. */
export { childrenOf, findSetting, type SettingEntry, type SettingViewProps, useSettingEntry } from './records';
export { SettingRow } from './SettingRow';
