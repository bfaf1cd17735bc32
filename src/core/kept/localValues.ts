/*
 * Remembers choices of the user on the device and holds a request to open a page until it is
 * taken. Segment and inspection company are kept for each project, organisations and the video
 * hint for each tenant, all in the tenant's local configuration. The request takes another way:
 * `storage` has room for a single one, which is pushed, then popped.
 */
import { t } from '#/core/i18n';
import type { Id } from '#/core/ids';
import { storage } from '#/core/session';
import { LocalDataCache, LocalDataCacheProject } from './localDataCache';

interface NamedItem {
  id: Id;
  name: string;
}

interface OrgChoice extends NamedItem {
  type: string;
}

/** A request from outside to open a page, such as a push message or a launch URL. */
export interface OutOpenData {
  tenantId?: Id;
  projectId?: Id;
  /** The user for whom it is meant. Other users never see it. */
  owner?: { id: Id; name: string };
  [member: string]: unknown;
}

/** The suffix separates forms that remember their own choice. */
export const setLastSegment = (value: NamedItem | null, suffix = '') =>
  LocalDataCacheProject.setProjectData(`kSegment${suffix}`, value);
/**
 * Needs the suffix used for saving: with "A" in project 7 the key is "kSegmentA_7".
 */
export const getLastSegment = (suffix = '') =>
  LocalDataCacheProject.getProjectData<NamedItem | null>(`kSegment${suffix}`, null);

export const setLastInspectionCompany = (value: NamedItem | null, suffix = '') =>
  LocalDataCacheProject.setProjectData(`kInspectionCompany${suffix}`, value);
export const getLastInspectionCompany = (suffix = '') =>
  LocalDataCacheProject.getProjectData<NamedItem | null>(`kInspectionCompany${suffix}`, null);

/**
 * Null removes the choice. Without a tenant id the current tenant is meant.
 */
export const setRootOrg = (value: OrgChoice | null, tenantId?: Id) =>
  LocalDataCache.setData('kRootOrg', value, tenantId);
/**
 * Reads the current tenant only, so a choice saved for another one shows up after switching there.
 */
export const getRootOrg = (defaultValue: OrgChoice | null = null) => LocalDataCache.getData('kRootOrg', defaultValue);

export const setCurrentOrg = (value: OrgChoice | null, tenantId?: Id) =>
  LocalDataCache.setData('kCurrentOrg', value, tenantId);
/** @public */
export const getCurrentOrg = (defaultValue: OrgChoice | null = null) =>
  LocalDataCache.getData('kCurrentOrg', defaultValue);

/** @public */
export const setCurrentOrgs = (suffix: string, value: OrgChoice[] | null, tenantId?: Id) =>
  LocalDataCache.setData(`kCurrentOrgs${suffix}`, value, tenantId);
/** @public */
export const getCurrentOrgs = (suffix: string, defaultValue: OrgChoice[] | null = null) =>
  LocalDataCache.getData(`kCurrentOrgs${suffix}`, defaultValue);

export const setVideoPlayPrompte = (value: string) => LocalDataCache.setData('videoPlayPrompte', value);
/**
 * The default is translated at each call, so it follows the registered language.
 */
export const getVideoPlayPrompte = () => LocalDataCache.getData('videoPlayPrompte', t('本页面随系统自动旋转/横竖屏'));

export const pushOutOpenData = <T extends OutOpenData>(data: T): T => {
  // Replaces a request that nobody has taken yet.
  storage.outOpenData = data;
  return data;
};
/** @public */
export const getOutOpenData = (): OutOpenData | undefined => storage.outOpenData;
/**
 * Hands the request out once: it is cleared here, so a second call returns undefined until the
 * next push.
 */
export const popOutOpenData = (): OutOpenData | undefined => {
  const data = storage.outOpenData;
  storage.outOpenData = undefined;
  return data;
};
