import { findViewByKey } from '#/core/lookup';
import type { SettingEntry, SettingViewProps } from '#/shell/settingRows';
import { SettingGroupView } from '../rows/SettingGroupView';

interface Props extends Pick<SettingViewProps, 'navigation'> {
  entry: SettingEntry;
}

/** An entry of the settings page. It uses the view of its type or, if there is none, shows the rows below it. */
export function SettingSection({ entry, navigation }: Props) {
  const View = findViewByKey(entry.type ?? '', SettingGroupView);
  return <View navigation={navigation} menuId={entry.id} menuItem={entry} />;
}
