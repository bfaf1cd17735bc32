import { t } from '#/core/i18n';
import { storage } from '#/core/session';
import { allowPath, checkAddress, OfflineManager2, openPath } from '#/offline/fileTasks';
import { folders } from '#/platform/storage/files';
import type { OuterOptions } from '#/transport/request';
import type { UploadSourceFile } from '#/transport/uploads';
import type { PageData } from './action';
import { Refusal } from './refusal';

/*
 * Checks everything that web pages send to the client. References are resolved here, and only the listed members of a
 * record are passed on. Otherwise, a page could read files or use logins through a path, a header or an option.
 */

/** Members in which null has a meaning: the page leaves an entry out, or passes on that there is nothing. */
const nullCounts = ['camera', 'video', 'image', 'localImage', 'data'];

/** Members whose content belongs to the page. It is passed on unchanged, with all null values. */
const own = ['data', 'params', 'parameters', 'navInfo', 'options', 'defaultConfig', 'formData', 'navigationData'];

const lists = new Set([
  ...['files', 'videos', 'keys', 'reqs', 'dataList', 'selectedDatas', 'selectedItems', 'defaultData', 'positionDatas'],
  ...['buildings', 'dots', 'userTypes', 'excludeUsers', 'hideUsers', 'coperationTypes', 'mime', 'sourceType', 'groups'],
]);

const isRecord = (value: unknown): value is Record<string, unknown> =>
  typeof value === 'object' && value !== null && Object.getPrototypeOf(value) === Object.prototype;

const checkList = ([name, value]: [string, unknown]): void => {
  if (lists.has(name) && (value ?? null) !== null && !Array.isArray(value)) throw new Refusal(t('参数错误'));
};

/** Removes null from the lists of a page. Lists of numbers keep it, since readings are identified by their position. */
const withoutGaps = (value: unknown): unknown => {
  if (Array.isArray(value)) {
    return value.some((one) => typeof one === 'number') ? value : value.filter((one) => one !== null).map(withoutGaps);
  }
  if (!isRecord(value)) return value;
  const members = Object.entries(value);
  members.forEach(checkList);
  return Object.fromEntries(members.map(([name, member]) => [name, withoutGaps(member)]));
};

/**
 * The data of an action in a form that the client's functions can rely on. Pages set members that they do not know to
 * null, which means the same as leaving them out. Only in records that are passed on does null have a meaning.
 */
export const dataFromPage = (data: object): PageData => {
  const members = Object.entries(data).filter(([name, value]) => value !== null || nullCounts.includes(name));
  members.forEach(checkList);
  return Object.fromEntries(
    members.map(([name, value]) => {
      if (own.includes(name)) return [name, value];
      return [name, name === 'config' ? dataFromPage(Object(value)) : withoutGaps(value)];
    }),
  );
};

type Content = Pick<UploadSourceFile, 'path' | 'file' | 'url' | 'thumbnailPath'>;

/** Files that the user has picked for web pages, where the camera or album stored them. Pages refer to them by key. */
const picked = new Map<string, Content>();

export const rememberPicked = (files: readonly (Content & { randomKey?: string })[]): void => {
  for (const { randomKey, path, file, url, thumbnailPath } of files) {
    if (randomKey) picked.set(randomKey, { path, file, url, thumbnailPath });
    if (path) allowPath(path);
  }
};

/**
 * A file as a page passes it back: one just picked, one of the file store, or one by a path that the page was given.
 */
export interface GivenFile extends Partial<Omit<UploadSourceFile, 'length'>> {
  length?: number | string;
  userKey?: string;
  fileSource?: string;
}

/**
 * Adds the content and thumbnail from the client's own records, so that a page cannot refer to any other file on the
 * device. A file that is on the server needs no content.
 */
export const fileFromPage = async (given: GivenFile): Promise<UploadSourceFile> => {
  const { objectId, randomKey, userKey, fileSource, path, name, length, extension, digest, md5, lastModified } = given;
  const find = async () => (userKey ? OfflineManager2.filePath({ userKey, fileSource, extension }) : openPath(path));
  const content = picked.get(randomKey ?? '') ?? (objectId ? {} : { path: await find() });
  const facts = { objectId, extension, digest, md5, lastModified, randomKey };
  return { name: String(name ?? ''), length: Number(length ?? 0), ...facts, ...content };
};

/** Folders in which systems store files. Any other path belongs to a folder tree or a server. */
const roots = ['/private', '/var', '/data', '/storage', '/sdcard', '/mnt', ...Object.values(folders)];

/** Addresses that systems use for files and photos. */
const ofSystem = /^\s*(~[^\s/]*\/|file:|(?!https?:)[a-z][\w+.-]*:\/\/)/i;

const namesFile = (name: string, text: string): boolean => {
  if (ofSystem.test(text)) return true;
  if (!text.startsWith('/') || /url$/i.test(name)) return false;
  const path = text.replace(/\/(\.?\/)+/g, '/');
  return path.includes('/../') || roots.some((root) => path.startsWith(`${root}/`));
};

/** True if a member refers to a file of the device that no page was given. */
const isHidden = (name: string, value: unknown): boolean => {
  if (typeof value !== 'string') return false;
  try {
    if (namesFile(name, value)) openPath(value);
    else checkAddress(value);
    return false;
  } catch {
    return true;
  }
};

/**
 * Cleans a page's record for the client's own pages, because their forms upload the files that they find in their
 * parameters.
 */
const recordFromPage = (value: unknown): unknown => {
  if (Array.isArray(value)) return value.map(recordFromPage);
  if (!isRecord(value)) return value;
  const members = Object.entries(value).filter(([name, member]) => !isHidden(name, member));
  const content = typeof value.randomKey === 'string' ? picked.get(value.randomKey) : undefined;
  return { ...Object.fromEntries(members.map(([name, member]) => [name, recordFromPage(member)])), ...content };
};

/** A photo of the client's own album. The album's web page sends its id, and the path is looked up here. */
export const photoFromPage = async (given: GivenFile) => {
  const photo = recordFromPage(given) as GivenFile;
  return { ...photo, path: await OfflineManager2.filePath(photo) };
};

/** The parameters with which a page opens another page. Between web modules, they are passed on unchanged. */
export const paramsFromPage = <Params>(page: unknown, params: Params): Params =>
  page !== 'ThirdPage' && Object.hasOwn(storage.screens, String(page))
    ? (recordFromPage(withoutGaps(params)) as Params)
    : params;

const flags = [
  'silent',
  'useCache',
  'forceFetch',
  'isIot',
  'needAuthorization',
  'needXToken',
  'keepOptions',
  'isBasicData',
  'isTaskData',
  'isLocalData',
  'checkToken',
] as const;

const text = (value: unknown): string | undefined =>
  typeof value === 'string' ? value : JSON.stringify(value ?? undefined);

/** The request options of a page. Phones would take a body that is not a text for the name of a file. */
export const requestFromPage = (given: object): OuterOptions => {
  const { method, body, headers, credentials, timeout, ...others } = given as Record<string, unknown>;
  const named = Object.entries(isRecord(headers) ? headers : {}).filter(([, value]) => (value ?? null) !== null);
  return {
    method: text(method) as OuterOptions['method'],
    body: text(body),
    headers: Object.fromEntries(named.map(([name, value]) => [name, String(value)])),
    ...(credentials === 'include' && { credentials }),
    ...(typeof timeout === 'number' && { timeout }),
    ...Object.fromEntries(flags.flatMap((flag) => (flag in others ? [[flag, Boolean(others[flag])]] : []))),
  };
};
