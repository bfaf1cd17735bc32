/** The parts of settings rows. Features use them to add their own rows. */
export { childrenOf, findSetting, type SettingEntry, type SettingViewProps, useSettingEntry } from './records';
export { SettingRow } from './SettingRow';
