import type { SettingViewProps } from '#/pages/common/settingRows';
import { findSetting, useSettingEntry } from '#/pages/common/settingRows';
import { SettingView } from './SettingView';

/** The rows below an entry, without a frame of their own. */
export function SettingGroupView(props: SettingViewProps) {
  const { children = [] } = useSettingEntry(props);
  return children.map((child) => {
    const entry = typeof child === 'object' ? child : findSetting(child);
    return <SettingView key={entry.id ?? String(child)} entry={entry} navigation={props.navigation} />;
  });
}
