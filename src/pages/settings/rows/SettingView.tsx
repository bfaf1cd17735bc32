import { findViewByKey } from '#/core/lookup';
import type { SettingEntry, SettingViewProps } from '#/shell/settingRows';

interface Props extends Pick<SettingViewProps, 'navigation'> {
  entry: SettingEntry;
}

/** Renders an entry with the view of its type. An unknown type renders nothing. */
export function SettingView({ entry, navigation }: Props) {
  const View = entry.type ? findViewByKey(entry.type) : undefined;
  return View ? <View navigation={navigation} menuId={entry.id} menuItem={entry} /> : null;
}
