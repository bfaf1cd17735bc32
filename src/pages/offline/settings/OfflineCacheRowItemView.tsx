/*
 * Shows the size of the offline cache and asks before clearing it. The size is measured again on
 * each return to the page and before the question. After a successful clearing the page closes,
 * and after a failed one the size is measured anew, since part of the data may be gone.
 */
import { t } from '#/core/i18n';
import { logError } from '#/core/log';
import { storage } from '#/core/session';
import { SettingRow } from '#/shell/settingRows';
import { ActionModal } from '#/widgets/dialogs/ActionModal';
import { clearOfflineCache, refuseToClear } from './clearOfflineCache';
import type { OfflineRowProps } from './queueRows';
import { useCacheSize } from './useCacheSize';

export function OfflineCacheRowItemView(props: OfflineRowProps) {
  const [size, measure] = useCacheSize();
  const update = () => measure().catch((error) => logError('offline cache size', error));

  const clear = async () => {
    const page = storage.currentRouteName;
    if (!(await clearOfflineCache())) await update();
    // This may take a while, and the user may have gone on.
    else if (storage.currentRouteName === page) storage.goBack(props.navigation);
  };
  const ask = async () => {
    if (refuseToClear()) return;
    // If measuring yields nothing, the question names the size of the last render.
    const fresh = (await update()) ?? size;
    ActionModal.alertConfirm(
      t('缓存大小{{size}},是否清理?', { size: fresh }),
      `${t('离线基础数据，离线待办数据都将删除！！！')}\n${t('已缓存的单据也将删除，待同步的单据保留')}`,
      { text: t('取消') },
      { text: t('确认'), onPress: () => void clear() },
    );
  };
  return (
    <>
      {props.menuItem?.renderNavEvent?.(update)}
      <SettingRow {...props} extra={size} hideArrow onPress={() => void ask()} />
    </>
  );
}
