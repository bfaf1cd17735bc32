import type { Id } from '#/core/ids';
import { LocalDataCache } from '#/core/kept/localDataCache';
import { CACHED_BADGE_LISTENER_KEY, parseBadgeInfo } from '#/core/lookup';
import type { MenuItem } from '#/core/records';
import { storage } from '#/core/session';
import { emit, ownTopic } from '#/platform/events';
import { getModuleInfoByCode } from '../modules';

export interface BadgeEntry {
  badgeKey: string;
  /** The count, as a number or a text. Without it there is no badge. */
  data?: number | string;
  /** "dot" shows no number. */
  type?: string;
  /** "web" means that the count is only for the web client. */
  platForm?: string;
}

/** By badge key. */
export type BadgeMap = Record<string, BadgeEntry>;

/** Sent when the counts change. */
export const BADGES_CHANGED = ownTopic<[badges: BadgeMap]>(CACHED_BADGE_LISTENER_KEY);

const PROJECT_KEY = `${CACHED_BADGE_LISTENER_KEY}_project`;

/** Returns the counts that were loaded last. After a change of project they are 0 until new ones arrive. */
export const readBadges = (): BadgeMap => {
  const badges = LocalDataCache.getData<BadgeMap>(CACHED_BADGE_LISTENER_KEY, {});
  if (LocalDataCache.getData<Id>(PROJECT_KEY, '') === storage.loadProject()) return badges;
  return Object.fromEntries(Object.entries(badges).map(([key, entry]) => [key, { ...entry, data: 0 }]));
};

/** Adds or replaces counts. Unless `silent` is set, all badges are updated. Anything other than a list is ignored. */
export const saveBadgesData = (list: unknown, silent = false): void => {
  if (!Array.isArray(list)) return;
  const entries = list.filter((entry): entry is BadgeEntry => Boolean(entry?.badgeKey));
  const badges = { ...readBadges(), ...Object.fromEntries(entries.map((entry) => [entry.badgeKey, entry])) };
  LocalDataCache.setData(PROJECT_KEY, storage.loadProject());
  LocalDataCache.setData(CACHED_BADGE_LISTENER_KEY, badges);
  if (!silent) emit(BADGES_CHANGED, badges);
};

export const moduleBadgeKey = (moduleCode?: string | null): string | undefined =>
  moduleCode ? getModuleInfoByCode(moduleCode)?.extData?.badgeKey || `BK_${moduleCode}` : undefined;

/** The badge key in the entry's code or, if there is none, that of its module. */
export const menuBadgeKey = (item?: Pick<MenuItem, 'code' | 'moduleCode'> | null): string | undefined =>
  parseBadgeInfo(item?.code)?.badgeKey ?? moduleBadgeKey(item?.moduleCode);
