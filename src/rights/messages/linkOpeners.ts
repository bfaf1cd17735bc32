/*
 * Finds the page or address for a link by asking a list of openers in turn until one returns true.
 * An opener returns false when the link lacks the fields it needs, so the order of the list
 * decides which field wins when a link has several. A module's own settings can rewrite the link
 * and hand it to another opener, and the page of a module opens through a helper that deals with
 * its rights. If `openLink` itself returns false, no opener took the link and the caller has to
 * choose a fallback.
 */
import { t } from '#/core/i18n';
import { logError } from '#/core/log';
import { namedPage } from '#/core/pages';
import type { ModuleRecord } from '#/core/records';
import { type MaybeNavigator, type PageParams, storage } from '#/core/session';
import { openUrl } from '#/platform/shell';
import { Toast } from '#/widgets/overlay/Toast';
import { fillAddress } from '../fillAddress';
import type { MobileLink, Target } from './message';
import { openWithRights, waitForRights } from './openPage';
import { messageSlots } from './slots';

/** The page that shows web modules. */
const WEB_PAGE = 'ThirdPage';

/** A module's settings for opening its messages. */
interface MessageSettings {
  redirectUrl?: string;
  redirectParams?: { pageName?: string };
  /** By the type in the message. */
  typeMap?: Record<string, { url?: string; pageName?: string }>;
  typeNew?: string;
}

type LinkedModule = ModuleRecord & { path?: string };

/** Opens the target of a link. Returns false if this opener does not support the link. */
type Opener = (navigation: MaybeNavigator, target: Target, module?: LinkedModule) => boolean | Promise<boolean>;

/** Some pages read the fields of the link directly, others from `params`. */
const targetParams = ({ targetId, targetType, mobile }: Target): PageParams => {
  // Fields of the link win over those of the target: a link with its own `id` keeps it, otherwise
  // `id` is 5 for `targetId` 5.
  const params = { targetId, targetType, id: targetId, ...mobile };
  return { ...params, params };
};

const isRecord = (value: unknown): value is Record<string, unknown> =>
  typeof value === 'object' && value !== null && !Array.isArray(value);

/** Merges records recursively. Later values override earlier ones. */
const merge = (...records: object[]): MobileLink => {
  const merged: Record<string, unknown> = {};
  for (const [name, value] of records.flatMap((record) => Object.entries(record))) {
    const before = merged[name];
    // Merging into {} copies a record, so the inputs stay unchanged. With { flow: { name: 'a' } }
    // and then { flow: { step: 2 } }, `flow` becomes { name: 'a', step: 2 }; lists are replaced
    // whole.
    merged[name] = isRecord(value) ? merge(isRecord(before) ? before : {}, value) : value;
  }
  return merged;
};

const openTypePage: Opener = async (navigation, target) => {
  const { type, replaceMode } = target.mobile;
  if (!type) return false;
  await waitForRights(type);
  if (replaceMode) storage.replaceNext(navigation, namedPage(type), targetParams(target));
  else storage.pushNext(navigation, namedPage(type), targetParams(target));
  return true;
};

const openTypeUrl: Opener = (navigation, target) => {
  const { url, type, navInfo = {}, params } = target.mobile;
  const uri = fillAddress(url);
  if (!uri) return false;
  storage.pushNext(navigation, namedPage(type || WEB_PAGE), {
    source: { uri },
    navInfo,
    ...targetParams(target),
    ...params,
  });
  return true;
};

const openOfflinePackage: Opener = (navigation, { mobile }, module) =>
  messageSlots.openOfflinePackage?.({ ...mobile, params: { ...mobile, ...mobile.params } }, navigation, module) ??
  false;

const openLocalUrlPage: Opener = async (navigation, target) => {
  const { type, localUrl } = target.mobile;
  if (!type || !localUrl) return false;
  const folder = (await messageSlots.localPagesFolder?.()) ?? '';
  // A function as replacement keeps "$" in the folder name literal; in a string, "$&" would be
  // expanded.
  const uri = fillAddress(localUrl.replace('{localPath}', () => folder));
  storage.pushNext(navigation, namedPage(type), { ...targetParams(target), source: { uri } });
  return true;
};

/** A module can redirect its messages to a page of its own: all of them, or by type. */
const openThirdPageByTypeMap: Opener = (navigation, target, module) => {
  const { mobile } = target;
  const settings = (module?.extData ?? {}) as MessageSettings;
  const { redirectUrl, redirectParams = {}, typeMap = {}, typeNew = WEB_PAGE } = settings;
  if (!mobile.type || !mobile.moduleCode) return false;
  // `hasOwn` keeps a type such as "constructor" from finding an inherited member of the object.
  const entry = Object.hasOwn(typeMap, mobile.type) ? typeMap[mobile.type] : undefined;
  const url = fillAddress(redirectUrl);
  if (url) {
    // A missing page name falls back to `typeNew`, but an empty one goes straight to the web page.
    const type = (redirectParams.pageName ?? typeNew) || WEB_PAGE;
    return openTypeUrl(navigation, { ...target, mobile: merge(mobile, redirectParams, { url, type }) });
  }
  if (!entry) return false;
  if (!entry.url) {
    // The type is set here, so `openModulePage` needs no module record to find the page.
    return openModulePage(navigation, { ...target, mobile: merge(mobile, entry, { type: typeNew || WEB_PAGE }) });
  }
  const type = (entry.pageName ?? typeNew) || WEB_PAGE;
  const urlRet = fillAddress(entry.url);
  // The entry's `url` replaces the link's in the merge and is what opens; the page also receives
  // the filled address as `urlRet`.
  return openTypeUrl(navigation, { ...target, mobile: merge(mobile, entry, { urlRet, type }) });
};

const openModulePage: Opener = async (navigation, target, module) => {
  const { moduleCode, type, projectId, tenantId, replaceMode } = target.mobile;
  // The module's path counts only if the link names that same module.
  const page = type || (module?.code === moduleCode ? module?.path : undefined);
  if (!moduleCode || !page) return false;
  const params = targetParams({ ...target, mobile: { ...target.mobile, type: page } });
  // The page may be known only from the module's settings, so filter the parameters here.
  const allowed = target.paramsFor?.(page, params) ?? params;
  await openWithRights(navigation, { moduleCode, projectId, tenantId }, namedPage(page), allowed, replaceMode);
  return true;
};

/**
 * A failure ends in a notice and not in an exception, so `openLinkUrl` returns true and no later
 * opener tries the link.
 */
const openOutside = async (address: string): Promise<void> => {
  try {
    await openUrl(address);
  } catch (error) {
    logError('openLinkUrl', error);
    Toast.info(t('打开失败'), 2);
  }
};

const openLinkUrl: Opener = async (navigation, { mobile }) => {
  const { url, type, navInfo = {}, params } = mobile;
  const uri = fillAddress(url);
  if (!uri) return false;
  // Other types are not shown as pages here: a link with type "Browser" and a URL leaves the
  // client.
  if (type === WEB_PAGE) storage.pushNext(navigation, WEB_PAGE, { source: { uri }, navInfo, ...params, params });
  else await openOutside(uri);
  return true;
};

const openThirdPageByBusinessCode: Opener = (navigation, target) => {
  if (!target.mobile.businessCode) return false;
  storage.pushNext(navigation, WEB_PAGE, targetParams(target));
  return true;
};

const tipNotSupport: Opener = (_navigation, { mobile: { notSupport, tipMessage } }) => {
  if (!notSupport) return false;
  Toast.info(tipMessage ?? t('打开失败，系统暂不支持直接进入业务页面'), 2);
  return true;
};

/** The first opener that supports the link opens it. */
const openers: Opener[] = [
  openOfflinePackage,
  openLocalUrlPage,
  openThirdPageByTypeMap,
  openModulePage,
  openLinkUrl,
  openTypePage,
  openThirdPageByBusinessCode,
  tipNotSupport,
];

export const openLink: Opener = async (navigation, target, module) => {
  // One at a time, because an opener that accepts the link has already acted on it.
  for (const open of openers) if (await open(navigation, target, module)) return true;
  return false;
};
