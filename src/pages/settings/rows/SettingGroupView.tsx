import type { SettingViewProps } from '#/shell/settingRows';
import { childrenOf, useSettingEntry } from '#/shell/settingRows';
import { SettingView } from './SettingView';

/** The rows below an entry, without a frame of their own. */
export function SettingGroupView(props: SettingViewProps) {
  return childrenOf(useSettingEntry(props)).map((entry, index) => (
    <SettingView key={entry.id ?? index} entry={entry} navigation={props.navigation} />
  ));
}
