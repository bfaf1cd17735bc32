import type { Id } from '#/core/ids';
import { LocalDataCache } from '#/core/kept/localDataCache';
import { CACHED_BADGE_LISTENER_KEY, parseBadgeInfo } from '#/core/lookup';
import type { MenuItem } from '#/core/records';
import { storage } from '#/core/session';
import { emit, ownTopic } from '#/platform/events';
import { getModuleInfoByCode } from '../modules';

export interface BadgeEntry {
  badgeKey: string;
  /** The count, as a number or a text; none shows no badge. */
  data?: number | string;
  /** "dot" shows only that something waits. */
  type?: string;
  /** "web" marks a count for the web client alone. */
  platForm?: string;
}

/** By badge key. */
export type BadgeMap = Record<string, BadgeEntry>;

/** Tells of other counts. */
export const BADGES_CHANGED = ownTopic<[badges: BadgeMap]>(CACHED_BADGE_LISTENER_KEY);

const PROJECT_KEY = `${CACHED_BADGE_LISTENER_KEY}_project`;

/** The counts that were loaded last. Those of a project left behind are 0 until new ones come. */
export const readBadges = (): BadgeMap => {
  const badges = LocalDataCache.getData<BadgeMap>(CACHED_BADGE_LISTENER_KEY, {});
  if (LocalDataCache.getData<Id>(PROJECT_KEY, '') === storage.loadProject()) return badges;
  return Object.fromEntries(Object.entries(badges).map(([key, entry]) => [key, { ...entry, data: 0 }]));
};

/** Adds or replaces counts; without `silent` all badges follow. Anything but a list is no answer and changes nothing. */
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

/** A menu entry names its count in its code, else it shows that of its module. */
export const menuBadgeKey = (item?: Pick<MenuItem, 'code' | 'moduleCode'> | null): string | undefined =>
  parseBadgeInfo(item?.code)?.badgeKey ?? moduleBadgeKey(item?.moduleCode);
