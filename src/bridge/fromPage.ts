import { t } from '#/core/i18n';
import { storage } from '#/core/session';
import { checkAddress, OfflineManager2, openPath, rememberGiven } from '#/offline/fileTasks';
import { folders } from '#/platform/storage/files';
import type { RequestOptions } from '#/transport/request';
import type { UploadSourceFile } from '#/transport/uploads';
import type { PageData } from './action';
import { Refusal } from './refusal';

/*
 * The door between web pages and the client. What a page names is looked up here, and of its records only the members
 * listed here go on: a path, a header or an option that slipped through would read files and use logins for the page.
 */

/** With these a page leaves something out on purpose, or hands on that there is nothing. */
const nullCounts = ['camera', 'video', 'image', 'localImage', 'data'];

/** What a page keeps, sends or tells another page is its own, with all nulls in it. */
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

/** Lists of pages have gaps. Among numbers null stays, since readings are known by their places. */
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
 * What a page sends with an action, as the client's functions can rely on it. Pages fill what they do not know with null,
 * which means as little as leaving it out; in records that they hand back it is part of what they were given.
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

/** What the user has picked for web pages lies where his camera or album put it. Pages name it by its key. */
const picked = new Map<string, Content>();

export const rememberPicked = (files: readonly (Content & { randomKey?: string })[]): void => {
  for (const { randomKey, path, file, url, thumbnailPath } of files) {
    if (randomKey) picked.set(randomKey, { path, file, url, thumbnailPath });
    if (path) rememberGiven(path);
  }
};

/** A file as a page hands it back: one just picked, one of the file store, or one by the path that the page was given. */
export interface GivenFile extends Partial<Omit<UploadSourceFile, 'length'>> {
  length?: number | string;
  userKey?: string;
  fileSource?: string;
}

/**
 * The file with its content and its small picture, as the client knows them: nothing else on the device can be named.
 * What the server has already needs no content.
 */
export const fileFromPage = async (given: GivenFile): Promise<UploadSourceFile> => {
  const { objectId, randomKey, userKey, fileSource, path, name, length, extension, digest, md5, lastModified } = given;
  const find = async () => (userKey ? OfflineManager2.filePath({ userKey, fileSource, extension }) : openPath(path));
  const content = picked.get(randomKey ?? '') ?? (objectId ? {} : { path: await find() });
  const facts = { objectId, extension, digest, md5, lastModified, randomKey };
  return { name: String(name ?? ''), length: Number(length ?? 0), ...facts, ...content };
};

/** Where systems keep files. Any other path leads through a tree or a server. */
const roots = ['/private', '/var', '/data', '/storage', '/sdcard', '/mnt', ...Object.values(folders)];

/** Addresses by which systems know files and photos. */
const ofSystem = /^\s*(~[^\s/]*\/|file:|(?!https?:)[a-z][\w+.-]*:\/\/)/i;

const namesFile = (name: string, text: string): boolean => {
  if (ofSystem.test(text)) return true;
  if (!text.startsWith('/') || /url$/i.test(name)) return false;
  const path = text.replace(/\/(\.?\/)+/g, '/');
  return path.includes('/../') || roots.some((root) => path.startsWith(`${root}/`));
};

/** Whether a member of a record stands for a file of the device that no page was given. */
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

/** A record of a page for the client's own pages, whose forms send the files that they find in their parameters. */
const recordFromPage = (value: unknown): unknown => {
  if (Array.isArray(value)) return value.map(recordFromPage);
  if (!isRecord(value)) return value;
  const members = Object.entries(value).filter(([name, member]) => !isHidden(name, member));
  const content = typeof value.randomKey === 'string' ? picked.get(value.randomKey) : undefined;
  return { ...Object.fromEntries(members.map(([name, member]) => [name, recordFromPage(member)])), ...content };
};

/** A photo of the client's own album, whose web page says which it is and not where it lies. */
export const photoFromPage = async (given: GivenFile) => {
  const photo = recordFromPage(given) as GivenFile;
  return { ...photo, path: await OfflineManager2.filePath(photo) };
};

/** What a page wants another page to be opened with. Web modules may tell each other what they like. */
export const paramsFromPage = <Params>(page: unknown, params: Params): Params =>
  page !== 'ThirdPage' && Object.hasOwn(storage.screens, String(page))
    ? (recordFromPage(withoutGaps(params)) as Params)
    : params;

const flags = [
  'silent',
  'useCache',
  'forceFetch',
  'online',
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

/** How a page wants a request to be sent. Phones take a body that is no text for the name of a file. */
export const requestFromPage = (given: object): RequestOptions => {
  const { method, body, headers, credentials, timeout, ...others } = given as Record<string, unknown>;
  const named = isRecord(headers) ? Object.entries(headers).map(([name, value]) => [name, String(value ?? '')]) : [];
  return {
    method: text(method) as RequestOptions['method'],
    body: text(body),
    headers: Object.fromEntries(named),
    ...(credentials === 'include' && { credentials }),
    ...(typeof timeout === 'number' && { timeout }),
    ...Object.fromEntries(flags.flatMap((flag) => (flag in others ? [[flag, Boolean(others[flag])]] : []))),
  };
};
