import { t } from '#/core/i18n';
import type { Id } from '#/core/ids';
import { findPageByKey } from '#/core/lookup';
import { namedPage } from '#/core/pages';
import { type MaybeNavigator, storage } from '#/core/session';
import { checkClient } from '#/offline/checkClient';
import { onOfflinePress } from '#/offline/modeSwitch/openOffline';
import { AuthorityUtil } from '#/rights/AuthorityUtil';
import { messageSlots } from '#/rights/messages/slots';
import { pageOf } from '#/rights/pageRights';
import { eventsIOProject } from '#/services/events';
import { WaterMarkManager } from '#/services/photoWatermark';
import { reachesServer } from '#/transport/network/connection';
import { Toast } from '#/widgets/overlay/Toast';
import { openAfterRights } from './launch';
import type { MenuEntry } from './menuTypes';
import { showNotOpened } from './showNotOpened';

export interface OpenOptions {
  /** Returns true if the caller has handled the entry itself. Not called for web modules. */
  onItemPress?: (item: MenuEntry) => boolean;
  /** Reports the use of the module. */
  needEvensIO?: boolean;
  /** Photos taken in the module then have the current watermark. */
  updateWatermarkSetting?: boolean;
  /** By default, the root stack. */
  navigation?: MaybeNavigator;
  /** The organisation whose rights are loaded. By default, the user's current one. */
  organisation?: Id;
}

/** The parameters of every page that is opened from a menu. */
export const pageParams = ({ name, id, moduleCode }: Pick<MenuEntry, 'name' | 'id' | 'moduleCode'>) => ({
  title: name,
  menuId: id,
  moduleCode,
});

/**
 * Opens a module whose pages are on the device. Also returns true if this client cannot show them and has told the
 * user.
 */
const openFromDevice = (item: MenuEntry, { navigation, organisation }: OpenOptions): boolean => {
  const getModuleInfoByCode = (code?: string | null) => AuthorityUtil.getModuleInfoByCode(code, organisation);
  const module = getModuleInfoByCode(item.moduleCode);
  if (module?.extData?.offlineH5) {
    if (!checkClient(module.extData, true)) return true;
    if (messageSlots.openOfflinePackage?.({ ...item }, navigation, module)) return true;
  }
  return onOfflinePress(item, navigation, { ...AuthorityUtil, getModuleInfoByCode });
};

/** Opens the page that an entry names, or tells the user why it cannot. */
const openEntryPage = (item: MenuEntry, { navigation, organisation }: OpenOptions): void => {
  const [page, data] = pageOf(item);
  if (!page) Toast.info(t('配置错误，请检查菜单的type参数，模块的path参数'), 5);
  else if (!findPageByKey(page)) Toast.info(t('客户端版本过低，无法打开！'), 2);
  else storage.pushNext(navigation, namedPage(page), { ...pageParams(item), ...(data && { data }), organisation });
};

/** Opens the module of a menu entry. Returns false if the login has expired. The page itself opens later. */
export const onItemEntry = (item: MenuEntry = {}, options: OpenOptions = {}): boolean => {
  const { onItemPress, needEvensIO = true, updateWatermarkSetting = true, organisation } = options;
  if (storage.checkLoginTokenExp()) return false;
  if (item.type !== 'ThirdPage' && onItemPress?.(item)) return true;
  // Without a network no rights can be loaded, and modules on the device do not need them.
  if (!reachesServer() && openFromDevice(item, options)) return true;
  const { moduleCode, ignoreAuth } = item;
  const launch = {
    moduleCode,
    ignoreAuth,
    organisation,
    text: `${t('加载中')}...`,
    failure: showNotOpened(item, organisation),
  };
  const isOpening = openAfterRights(launch, () => {
    if (!openFromDevice(item, options)) openEntryPage(item, options);
  });
  if (!isOpening) return true;
  if (needEvensIO) eventsIOProject(item);
  if (updateWatermarkSetting) void WaterMarkManager.updateWatermarkSetting();
  return true;
};
