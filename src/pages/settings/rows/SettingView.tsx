import { findViewByKey } from '#/core/lookup';
import type { SettingEntry, SettingViewProps } from '#/shell/settingRows';

interface Props extends Pick<SettingViewProps, 'navigation'> {
  entry: SettingEntry;
}

/** Draws an entry by the view that its type names; one that this client does not know draws nothing. */
export function SettingView({ entry, navigation }: Props) {
  const View = entry.type ? findViewByKey(entry.type) : undefined;
  return View ? <View navigation={navigation} menuId={entry.id} menuItem={entry} /> : null;
}
