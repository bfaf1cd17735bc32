import { t } from '#/core/i18n';
import type { Id } from '#/core/ids';
import { logError } from '#/core/log';
import { findPageByKey } from '#/core/lookup';
import type { AnyComponent } from '#/core/registry';
import { storage } from '#/core/session';
import { AuthorityUtil } from '#/rights/AuthorityUtil';
import type { MenuEntry } from '#/shell/menu';

export interface HomeTab {
  entry: MenuEntry;
  /** Undefined only for the substitute tab, if the client has no settings page. */
  page?: AnyComponent;
  /** The client has added this tab because the menu has no entry for the user's settings. */
  isDefaultValue?: boolean;
}

const ownTab = (type: string): HomeTab => ({
  entry: { id: 4, name: t('我的'), type },
  page: findPageByKey(type),
  isDefaultValue: true,
});

const entriesBelow = (menuId: Id, organisation: string): MenuEntry[] =>
  (AuthorityUtil.getMenuInfoById(menuId, organisation).children ?? []).map((id) =>
    AuthorityUtil.getMenuInfoById(id, organisation),
  );

const tabsOf = (entries: MenuEntry[]): HomeTab[] =>
  entries
    .flatMap((entry): HomeTab[] => {
      const page = findPageByKey(entry.path ?? '') ?? findPageByKey(entry.type ?? '');
      return Number(entry.showType) === 1 && page ? [{ entry, page }] : [];
    })
    .filter(({ entry: { id, name } }, index) => index === 0 || (id && name));

/** The entries for the tabs. After a change of the portal, those of the chosen menu branch, unless it is empty. */
const frameEntries = (menuId: Id, organisation: string): MenuEntry[] => {
  const entries = entriesBelow(menuId, organisation);
  const { orgId, orgType, menuIndex } = storage.loadLocalConfig(storage.getTenantId()) ?? {};
  if (menuId !== 'root' || !orgId || !orgType || menuIndex === undefined) return entries;
  const branch = entriesBelow(entries[menuIndex]?.id ?? '', organisation);
  return tabsOf(branch).length ? branch : entries;
};

/** The tabs from the stored menu. There is always a tab for the user's own page. */
export const loadTabs = (menuId: Id, organisation: string, addsOwnPage: boolean): HomeTab[] => {
  const tabs = tabsOf(frameEntries(menuId, organisation));
  if (!tabs.length) return [ownTab('SettingPage')];
  const own = addsOwnPage && tabs.length === 1 ? ownTab('MyPage') : undefined;
  return own?.page ? [...tabs, own] : tabs;
};

/** Loads the rights of the tabs' modules before the user opens them. */
export const prepareRights = (menuId: Id, organisation: string): void => {
  for (const { moduleCode, ignoreAuth } of frameEntries(menuId, organisation)) {
    if (!moduleCode || ignoreAuth) continue;
    AuthorityUtil.getModuleAuthTargets(organisation, moduleCode).catch((error: unknown) =>
      logError('prepareRights', error),
    );
  }
};

export const isSameMenu = (tabs: HomeTab[], others: HomeTab[]): boolean => {
  const text = (all: HomeTab[]) => JSON.stringify(all.map(({ entry }) => entry));
  return text(tabs) === text(others);
};
