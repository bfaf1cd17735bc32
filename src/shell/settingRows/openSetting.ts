import { t } from '#/core/i18n';
import { namedPage } from '#/core/pages';
import { type MaybeNavigator, storage } from '#/core/session';
import { openAfterRights, pageParams } from '../menu';
import type { SettingEntry } from './settingEntry';

/** Opens the target of a setting: a web module, an address, or a page of the client. */
export const openSetting = (entry: SettingEntry, navigation: MaybeNavigator): void => {
  if (entry.onPress?.(entry)) return;
  const { moduleCode, config, type } = entry;
  const params = { ...pageParams(entry), config };
  if (moduleCode) storage.pushNext(navigation, 'ThirdPage', params);
  else if (config?.url) storage.pushNext(navigation, 'H5Page', params);
  else {
    const page = config?.path || type;
    openAfterRights({ failure: t('加载权限失败，请稍后重试') }, () => {
      if (page) storage.pushNext(navigation, namedPage(page), params);
    });
  }
};
