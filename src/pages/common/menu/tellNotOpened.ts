import { t } from '#/core/i18n';
import type { Id } from '#/core/ids';
import { storage } from '#/core/session';
import { RequestError } from '#/services/request';
import { tellFailure } from '#/services/tellFailure';
import { isOfflineMenuItem } from '#/services/tenant/menuTree';
import type { MenuEntry } from './records';

/** The name under which the menu has the page that takes a project offline. */
const offlineSettings = (organisation?: Id): string | undefined => {
  const menus = storage.loadAuthority('availableMenus', null, organisation)?.items[0] ?? {};
  return Object.values(menus).find(({ type }) => type === 'OffineDataManagerPage')?.name;
};

/** Says why a module does not open. Who gets no answer reads how to go on, if the module works without a network. */
export const tellNotOpened =
  ({ code }: MenuEntry, organisation?: Id) =>
  (error: unknown): void => {
    const hasNoAnswer = error instanceof RequestError && !error.response && !error.body;
    const name = hasNoAnswer && isOfflineMenuItem(code) && offlineSettings(organisation);
    if (name) tellFailure(t('当前无网络，请在“{{name}}”中切换到离线模式后继续', { name }), 4);
    else tellFailure(t('加载权限失败，请稍后重试'));
  };
