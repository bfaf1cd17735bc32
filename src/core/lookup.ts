import type { AnyComponent, RegisteredView } from './registry';
import { storage } from './session';
import { TenantCustomConfig } from './tenantConfig';

/** Pages and views that the newer theme of a tenant replaces, by registered name. */
const viewTwins: Record<string, string> = {
  SectionSmallItemsView: 'SectionGridItemsView',
  SectionHeaderDefaultView: 'SectionHeaderDefaultViewV5',
  MySettingPage: 'MySettingPageV5',
  LogoutItemView: 'LogoutItemViewV5',
};
const pageTwins: Record<string, string> = {
  ProjectMainPage: 'ProjectMainPageV5',
  MySettingPage: 'MySettingPageV5',
  EnterpriseMainPage: 'EnterpriseMainPageV5',
};

function find(
  registered: Record<string, RegisteredView>,
  twins: Record<string, string>,
  name: string,
): AnyComponent | undefined {
  if (!Object.hasOwn(registered, name)) return undefined;
  const twin = registered[twins[name] ?? ''];
  const entry = twin && TenantCustomConfig.commonCustomConfig().theme?.enable ? twin : registered[name];
  return entry && 'screen' in entry ? entry.screen : entry;
}

/** Returns the page that is registered under a name. */
export function findPageByKey(name: string, fallback: AnyComponent): AnyComponent;
export function findPageByKey(name: string, fallback?: AnyComponent): AnyComponent | undefined;
export function findPageByKey(name: string, fallback?: AnyComponent): AnyComponent | undefined {
  return find(storage.screens, pageTwins, name) ?? fallback;
}

/** Returns the view that is registered under a name. */
export function findViewByKey(name: string, fallback: AnyComponent): AnyComponent;
export function findViewByKey(name: string, fallback?: AnyComponent): AnyComponent | undefined;
export function findViewByKey(name: string, fallback?: AnyComponent): AnyComponent | undefined {
  return find(storage.views, viewTwins, name) ?? fallback;
}

/** The badge in a menu code: view, version digit and, after a dot, the key of the value. */
export const badgeReg = /\.([a-zA-Z\d]*BadgeView)([\d])?(\.(BK_[a-zA-Z\d_-]+))?/;

/** The cache key of the badge values, which is also the event for their changes. */
export const CACHED_BADGE_LISTENER_KEY = '__cachedBadgeListenerKey';

interface BadgeInfo {
  badgeView: string;
  badgeKey: string | null;
}

/** Returns the badge for a menu code, or null if it needs a newer client. */
export function parseBadgeInfo(code: unknown): BadgeInfo | null {
  const [, badgeView, version = 0, , badgeKey = null] = badgeReg.exec(String(code)) ?? [];
  return badgeView && Number(version) <= storage.badgeVersion ? { badgeView, badgeKey } : null;
}
