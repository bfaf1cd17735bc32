/*
 * Fetches badge counts, with one loader for each kind of badge component. A loader asks either a
 * fixed address of the current project or the addresses in a module's settings. Replies that
 * already consist of entries are passed on almost unchanged. Others go through toCounts, which
 * picks the counts out of the reply by the paths in the settings.
 */
import { logError } from '#/core/log';
import type { MenuItem, ModuleExtData } from '#/core/records';
import { storage } from '#/core/session';
import { type OuterOptions, requestJSON } from '#/transport/request';
import { getData } from '#/transport/restPlaceholders';
import { fillAddress } from '../fillAddress';
import { getAppModulesInfo, getModuleInfoByCode } from '../modules';
import type { BadgeEntry } from './cachedBadges';

/** The path of a count in a response, and the key under which it is shown. */
interface CountPlace extends Partial<Pick<BadgeEntry, 'badgeKey' | 'type' | 'platForm'>> {
  /** Property names joined by dots. */
  dataPath?: string;
}

/** A source of badge counts in a module's settings. */
interface BadgeSource {
  badgeDataUrl?: string;
  options?: OuterOptions;
  badgesConfig?: CountPlace[];
}

export interface LoaderProps {
  /** The menu entry that contains the loader. */
  menuItem?: Pick<MenuItem, 'moduleCode'> | null;
  moduleCode?: string | null;
}

interface Reply {
  data?: unknown;
}

type Load = (props: LoaderProps) => Promise<unknown>;

const fromProject = async (path: string): Promise<Reply | undefined> =>
  (await getData(path, { projectId: storage.loadProject() })) ?? undefined;

const fromSource = ({ badgeDataUrl, options }: BadgeSource): Promise<Reply | undefined> =>
  requestJSON(fillAddress(badgeDataUrl), options);

/** Asks the server if the user's module list does not contain the module. */
const settingsOf = async (moduleCode: string): Promise<ModuleExtData> => {
  const module = getModuleInfoByCode(moduleCode);
  // A module without a code counts as not found. If the server has no settings either, the result
  // is an empty object, so callers can destructure it.
  return (module?.code ? module : await getAppModulesInfo(moduleCode))?.extData ?? {};
};

/**
 * Stops reading at the first falsy value and returns it, so a path through a missing part gives
 * undefined instead of throwing. For { data: { none: 0 } }, 'data.none' gives 0 and
 * 'data.gone.count' gives undefined.
 */
const valueAt = (root: unknown, path: string): unknown =>
  path.split('.').reduce((value, name) => (value ? (value as Record<string, unknown>)[name] : value), root);

/**
 * Paths start at `root`, while `data` only tells whether the reply is usable. They are separate
 * because callers let paths start at different levels.
 */
const toCounts = (places: CountPlace[] | undefined, root: unknown, data: unknown): BadgeEntry[] => {
  if (!places || !data || typeof data === 'string') {
    logError('badges', 'no config or invalid data');
    return [];
  }
  return places.flatMap(({ dataPath, badgeKey, type = 'capsule', platForm = 'all' }) => {
    const value = dataPath && badgeKey ? valueAt(root, dataPath) : undefined;
    // Zero is a valid count and is kept. Other falsy values, such as undefined for a path that
    // leads nowhere, drop the entry.
    if (!badgeKey || (!value && value !== 0)) return [];
    // Reads "12", 12 and 12.5 as 12, and anything that is not a number as 0.
    return [{ badgeKey, data: Number.parseInt(`0${value}`, 10), type, platForm }];
  });
};

/**
 * An address in the module's settings takes precedence over the project's common one. The source
 * is returned only in the first case, since its badgesConfig describes only its own reply.
 */
const ofModule = async ({ menuItem }: LoaderProps): Promise<{ source?: BadgeSource; reply?: Reply }> => {
  const source = (menuItem?.moduleCode ? await settingsOf(menuItem.moduleCode) : {}) as BadgeSource;
  if (source.badgeDataUrl) return { source, reply: await fromSource(source) };
  return { reply: await fromProject('/badge/{projectId}/badges/fetchBadges') };
};

const ofSiteAcquisition: Load = async () => {
  const reply = await fromProject('/lum-ora/{projectId}/badges/fetchBadges');
  // The data of this reply is itself a wrapper with its own code and message, so the request can
  // succeed while the code reports an error.
  const { code, message, data } = (reply?.data ?? {}) as { code?: string; message?: string; data?: unknown };
  // A single entry is wrapped, because only a list counts as data.
  if (code === 'success') return Array.isArray(data) ? data : [data];
  logError('获取智慧工地角标数据出错', `${code} ${message}`);
  return [];
};

const ofSeveralAddresses: Load = async ({ moduleCode, menuItem }) => {
  const code = moduleCode || menuItem?.moduleCode;
  const { badgeConfigs = [] } = code ? await settingsOf(code) : {};
  const sources: BadgeSource[] = badgeConfigs.filter(({ badgeDataUrl }) => badgeDataUrl);
  if (!sources.length) return undefined;
  const counts = sources.map(async (source) => {
    const data = (await fromSource(source))?.data;
    // Paths start inside the reply's data here, unlike in ThirdBadgeDataView.
    return toCounts(source.badgesConfig, data, data);
  });
  // One failed address rejects the whole result, so the counts of the others are not returned
  // either.
  return (await Promise.all(counts)).flat();
};

/** Loads the badge entries for each type of loader. Any result other than a list means that there is no data. */
export const badgeSources = {
  DefaultBadgeDataView: async (props) => (await ofModule(props)).reply?.data,
  GCBadgeDataView: async () => (await fromProject('/safety/{projectId}/badges/fetchBadges'))?.data,
  PTBadgeDataView: async () => {
    const counts = (await fromProject('/task/{projectId}/tasks/countByConfig'))?.data;
    // The reply maps keys to counts: { BK_A: 1 } becomes [{ badgeKey: 'BK_A', data: 1 }].
    return counts && Object.entries(counts).map(([badgeKey, data]) => ({ badgeKey, data }));
  },
  XWPTBadgeDataView: ofSiteAcquisition,
  ThirdBadgeDataView: async (props) => {
    const { source, reply } = await ofModule(props);
    // The whole reply is the root, so configured paths begin with 'data.'. Without a source,
    // toCounts logs the lack of a config and returns an empty list.
    return toCounts(source?.badgesConfig, reply, reply?.data);
  },
  MultipleBadgeDataView: ofSeveralAddresses,
} satisfies Record<string, Load>;
