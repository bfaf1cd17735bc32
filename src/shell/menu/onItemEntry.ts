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
import type { MenuEntry } from './records';
import { tellNotOpened } from './tellNotOpened';

export interface OpenOptions {
  /** The caller's own handling; true means that it has taken the entry over. Web modules are never offered. */
  onItemPress?: (item: MenuEntry) => boolean;
  /** Reports the use of the module. */
  needEvensIO?: boolean;
  /** Photos taken in the module then carry the present watermark. */
  updateWatermarkSetting?: boolean;
  /** The root stack if there is none. */
  navigation?: MaybeNavigator;
  /** Whose rights are loaded; the organisation in which the user stands if there is none. */
  organisation?: Id;
}

/** What every page opened from a menu gets to know. */
export const pageParams = ({ name, id, moduleCode }: Pick<MenuEntry, 'name' | 'id' | 'moduleCode'>) => ({
  title: name,
  menuId: id,
  moduleCode,
});

/** Opens a module whose pages lie on the device; true also when this client cannot show them and has said so. */
const openFromDevice = (item: MenuEntry, { navigation, organisation }: OpenOptions): boolean => {
  const getModuleInfoByCode = (code?: string | null) => AuthorityUtil.getModuleInfoByCode(code, organisation);
  const module = getModuleInfoByCode(item.moduleCode);
  if (module?.extData?.offlineH5) {
    if (!checkClient(module.extData, true)) return true;
    if (messageSlots.openOfflinePackage?.({ ...item }, navigation, module)) return true;
  }
  return onOfflinePress(item, navigation, { ...AuthorityUtil, getModuleInfoByCode });
};

/** Opens the page that an entry names, or says why it cannot. */
const openEntryPage = (item: MenuEntry, { navigation, organisation }: OpenOptions): void => {
  const [page, data] = pageOf(item);
  if (!page) Toast.info(t('配置错误，请检查菜单的type参数，模块的path参数'), 5);
  else if (!findPageByKey(page)) Toast.info(t('客户端版本过低，无法打开！'), 2);
  else storage.pushNext(navigation, namedPage(page), { ...pageParams(item), ...(data && { data }), organisation });
};

/** Opens the module behind a menu entry. False when the login has expired; the page itself opens later. */
export const onItemEntry = (item: MenuEntry = {}, options: OpenOptions = {}): boolean => {
  const { onItemPress, needEvensIO = true, updateWatermarkSetting = true, organisation } = options;
  if (storage.checkLoginTokenExp()) return false;
  if (item.type !== 'ThirdPage' && onItemPress?.(item)) return true;
  // Without a network nobody can be asked for rights, and what lies on the device needs no answer.
  if (!reachesServer() && openFromDevice(item, options)) return true;
  const { moduleCode, ignoreAuth } = item;
  const launch = {
    moduleCode,
    ignoreAuth,
    organisation,
    text: `${t('加载中')}...`,
    failure: tellNotOpened(item, organisation),
  };
  const isOpening = openAfterRights(launch, () => {
    if (!openFromDevice(item, options)) openEntryPage(item, options);
  });
  if (!isOpening) return true;
  if (needEvensIO) eventsIOProject(item);
  if (updateWatermarkSetting) void WaterMarkManager.updateWatermarkSetting();
  return true;
};
