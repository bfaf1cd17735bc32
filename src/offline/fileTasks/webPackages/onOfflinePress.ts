import { t } from '#/core/i18n';
import type { Id } from '#/core/ids';
import { logError } from '#/core/log';
import { findPageByKey } from '#/core/lookup';
import { namedPage } from '#/core/pages';
import type { ModuleRecord } from '#/core/records';
import { type MaybeNavigator, storage } from '#/core/session';
import { isWebClient } from '#/platform/client';
import { presentUser } from '#/transport/presentUser';
import { Toast } from '#/widgets/overlay/Toast';
import { checkClient } from '../../checkClient';
import { type CompletePage, isComplete, pageOf } from './packageOptions';

interface PressedItem {
  moduleCode?: string;
  name?: string;
  id?: Id;
  /** Replaces the current page. */
  replacePage?: boolean;
}

interface ModuleLookup {
  getModuleInfoByCode(code: string): ModuleRecord | undefined;
}

type Params = Record<string, unknown>;

/** Menus are needed from the start. The store and its tasks are only loaded with the first package. */
const addressOf = async (page: CompletePage): Promise<string> => (await import('./pageAddress')).pageAddress(page);

const open = async (page: CompletePage, item: PressedItem, navigation: MaybeNavigator, params: Params) => {
  const user = presentUser();
  Toast.loading(t('加载中...'), 0);
  const address = await addressOf(page).finally(() => {
    Toast.hide();
    // A large package may arrive, or fail to, when the login has ended.
    user.check();
  });
  const { name, id: menuId, moduleCode, replacePage } = item;
  const fields = {
    title: params.title || name || ' ',
    menuId,
    moduleCode,
    source: { uri: address },
    ...page.params,
    ...params,
  };
  // In some messages, this field is a type of record and not a page.
  const type = findPageByKey(String(params.type ?? '')) ? String(params.type) : page.type;
  storage[replacePage ? 'replaceNext' : 'pushNext'](navigation, namedPage(type), { ...fields, params: fields });
};

/**
 * The modules whose pages are being opened. On a weak network this takes a while, and a second press must not open the
 * page again.
 */
const opening = new Set<string>();

const openOnce = async (moduleCode: string, work: () => Promise<void>): Promise<true> => {
  if (opening.has(moduleCode)) return true;
  opening.add(moduleCode);
  try {
    await work();
  } catch (error) {
    const message = error instanceof Error ? error.message : String(error);
    logError('打开离线模块失败!', message);
    Toast.info(`${t('打开离线模块失败!')}\n${message}`, 2);
  } finally {
    opening.delete(moduleCode);
  }
  return true;
};

/**
 * Opens the module of a menu entry from its package on the device, which may take a while. Returns false if there is no
 * package, or in a browser, which opens the address itself.
 */
export const onOfflinePress = (
  item: PressedItem,
  navigation?: MaybeNavigator,
  rights?: ModuleLookup,
  params: Params = {},
  module?: ModuleRecord,
): boolean | Promise<true> => {
  const { moduleCode } = item;
  if (!moduleCode) return false;
  const known = module ?? rights?.getModuleInfoByCode(moduleCode);
  const page = pageOf(known);
  if (!page) return false;
  if (!checkClient(known?.extData, true)) return true;
  if (isWebClient() || !isComplete(page)) return false;
  return openOnce(moduleCode, () => open(page, item, navigation, params));
};
