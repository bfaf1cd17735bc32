/** The parts of settings rows. Features use them to add their own rows. */

export { SettingRow } from './SettingRow';
export { childrenOf, findSetting, type SettingEntry, type SettingViewProps, useSettingEntry } from './settingEntry';
