import type { Id } from '#/core/ids';
import { storage } from '#/core/session';
import { read, readList } from '#/transport/ask';
import { query } from '#/transport/query';
import { type RequestOptions, requestJSON, serverUrl } from '#/transport/request';

/** The user's rights in a folder. A file has the rights of its folder. */
export interface DocPrivilege {
  enter?: boolean;
  view?: boolean;
  download?: boolean;
  create?: boolean;
  update?: boolean;
  delete?: boolean;
  grant?: boolean;
}

/** A file or folder as the server sends it. */
export interface DocItem {
  fileId: Id;
  name: string;
  folder?: boolean;
  parentId?: Id;
  /** The size of a file in bytes. */
  length?: number;
  digest?: string;
  /** Revision of a file, from 1. */
  versionIndex?: number;
  creatorId?: Id;
  creatorName?: string;
  createTime?: number;
  /** In the recycle bin, the time of the deletion. */
  modifyTime?: number;
  convertStatus?: string;
  userPrivilege?: DocPrivilege;
  suffix?: string;
}

export interface DocVersion {
  versionId: Id;
  versionName?: string;
  updateTime?: number;
  /** A released version is read-only. */
  released?: boolean;
  extData?: { docVersionGroup?: string };
}

export type DocRoot = Pick<DocItem, 'fileId' | 'name' | 'createTime' | 'userPrivilege'>;

export type BatchItem = Pick<DocItem, 'fileId' | 'name' | 'folder' | 'parentId'>;

/** The files of a batch that succeeded, and those that failed. */
export interface BatchResult {
  success?: BatchItem[];
  failure?: BatchItem[];
}

export interface DocShare {
  title?: string;
  token?: string;
  password?: string;
  creatorName?: string;
  expireTime?: number;
}

interface Held<T> {
  data?: T;
}

type Values = Parameters<typeof query>[0];

const send = <T>(method: RequestOptions['method'], path: string, body?: object, options: RequestOptions = {}) =>
  requestJSON<T>(path, { method, ...(body && { body: JSON.stringify(body) }), ...options });

/** Stored copies are found by the whole address, in which every pair begins with "&". Do not change this format. */
const tail = (values: Values): string => {
  const pairs = query(Object.fromEntries(Object.entries(values).filter(([, value]) => value || value === false)));
  return pairs ? `?&${pairs}` : '?';
};

/** The path of a project's store, or without a project that of the enterprise. */
const versionsPath = (projectId: Id | null | undefined, base: string) =>
  `${projectId ? `${base}/${projectId}` : base}/docs/versions`;

const containerPath = (containerId: Id) => `/kelvo/doc/containers/${containerId}`;

/** The versions of a store, the oldest first. */
export const getDocsVersions = async (projectId?: Id | null, base = '/doc') =>
  [...(await getHistoryVersions(projectId, base))].reverse();

/** The same in the order of the server, the newest first. */
export const getHistoryVersions = (projectId: Id | null | undefined, base: string, options?: RequestOptions) =>
  readList<DocVersion>(
    versionsPath(projectId, base),
    {},
    { kind: 'kept', projectId: projectId ?? undefined, ...options },
  );

export const getDocsVersionLastReleased = async (projectId: Id, base = '/doc') =>
  storage.isEnterprisePortal() || projectId === storage.enterprise
    ? null
    : requestJSON<Partial<DocVersion>>(`${versionsPath(projectId, base)}/lastReleased`);

export const getDocsRoot = (projectId: Id | null | undefined, versionId: Id, base = '/doc') =>
  read<DocRoot>(`${versionsPath(projectId, base)}/${versionId}/root`, {}, { kind: 'kept' });

interface ChildrenQuery {
  fileId?: Id;
  filePath?: string;
  /** "time" or "NAME_CHN". */
  orderByType?: string;
  order?: string;
  withPrivilege?: boolean;
  /** True for folders only, false for files only. */
  folder?: boolean;
  recursive?: boolean;
}

export const getDocsFilesChildrens = (
  projectId: Id | null | undefined,
  versionId: Id,
  { fileId, filePath, orderByType, order, withPrivilege = true, folder, recursive }: ChildrenQuery = {},
  base = '/doc',
  options: RequestOptions = { kind: 'kept' },
) => {
  const children = `${versionsPath(projectId, base)}/${versionId}/files/children`;
  const wanted = { withPrivilege, recursive: recursive || undefined, folder };
  // The device keeps one copy for all orders and sorts it itself.
  const keptAs = children + tail({ fileId, filePath, ...wanted });
  const asked = children + tail({ fileId, filePath, orderByType, order, ...wanted });
  return readList<DocItem>(asked, {}, { keptAs, ...options });
};

export const getDocsFilesMeta = (projectId: Id | null | undefined, versionId: Id, fileId: Id, base = '/doc') =>
  read<DocItem>(`${versionsPath(projectId, base)}/${versionId}/files/meta${tail({ fileId })}`);

interface UploadAnnouncement {
  projectId?: Id | null;
  versionId: Id;
  baseUrl?: string;
  parentId: Id;
  fileName: string;
  size: number;
}

/**
 * Gets the permission to store one file. A retry with the same key gets the same permission, so the file is stored only
 * once.
 */
export const getDocsFilesUploadOperateCode = (announcement: UploadAnnouncement, idempotencyKey?: string) => {
  const { projectId, versionId, baseUrl = '/doc', parentId, fileName, size } = announcement;
  const path = `${versionsPath(projectId, baseUrl)}/${versionId}/files/upload/operateCode`;
  const body = { parentId, fileName, size, digest: 'project' };
  return send<Held<string>>('POST', path, body, { idempotencyKey, forceFetch: true });
};

/** The same if only the container is known. A path from its root can replace the folder's id. */
export const getDocFileUploadOperateCode = (
  containerId: Id,
  parentId: Id | undefined,
  fileName: string,
  size: number,
  digest = 'project',
  folderPath?: string,
) => {
  const place = folderPath ? { filePath: `${folderPath}${fileName}` } : { parentId, fileName };
  const path = `${containerPath(containerId)}/files/upload/operateCode`;
  return send<Held<string>>('POST', path, { ...place, size, digest });
};

export const createDocDir = (containerId: Id, parentId: Id, name: string) =>
  send<DocItem>('POST', `${containerPath(containerId)}/files/folder`, { parentId, name });

export const renameDocFile = (containerId: Id, fileId: Id, name: string) =>
  send<object>('PUT', `${containerPath(containerId)}/files/${fileId}/name`, { name });

export const copyDocFile = (containerId: Id, fileId: Id, targetParentId: Id) =>
  send<object>('POST', `${containerPath(containerId)}/files/copy${tail({ fileId, targetParentId })}`);

export const moveDocFile = (containerId: Id, fileId: Id, targetParentId: Id) =>
  send<object>('POST', `${containerPath(containerId)}/files/move${tail({ fileId, targetParentId })}`);

export const copyDocFileBatch = (containerId: Id, fileIds: Id[], targetParentId: Id) =>
  send<BatchResult>('POST', `${containerPath(containerId)}/files/copy/batch`, { fileIds, targetParentId });

export const moveDocFileBatch = (containerId: Id, fileIds: Id[], targetParentId: Id) =>
  send<BatchResult>('POST', `${containerPath(containerId)}/files/move/batch`, { fileIds, targetParentId });

/** Moves files to the recycle bin, or with `purge` deletes them for good. */
export const deleteDocFileBatch = (containerId: Id, fileIds: Id[], purge = false) =>
  send<BatchResult>('DELETE', `${containerPath(containerId)}/files/batch`, { fileIds, purge });

export const getFavoritesDocFile = (containerId: Id) => readList<DocItem>(`${containerPath(containerId)}/favorites`);

export const favoritesDocFileBatch = (containerId: Id, fileIds: Id[]) =>
  send<object>('POST', `${containerPath(containerId)}/favorites`, { fileIds });

export const cancelFavoritesDocFileBatch = (containerId: Id, fileIds: Id[]) =>
  send<object>('DELETE', `${containerPath(containerId)}/favorites`, { fileIds });

/** Ten deleted files per page. The first page is 1. */
export const getTrashFiles = (containerId: Id, page: number) =>
  read<{ items?: DocItem[] }>(`${containerPath(containerId)}/trash`, { page });

export const recoveryTrashFileBatch = (containerId: Id, fileIds: Id[]) =>
  send<object>('POST', `${containerPath(containerId)}/trash/recovery`, { fileIds });

export const deleteTrashFileBatch = (containerId: Id, fileIds: Id[]) =>
  send<object>('DELETE', `${containerPath(containerId)}/trash/files`, { fileIds });

export const clearTrashFileBatch = (containerId: Id) => send<object>('DELETE', `${containerPath(containerId)}/trash`);

/** A temporary address that needs no login. Without a container, the id is that of an attachment. */
export const getSignedURL = (containerId: Id | null | undefined, id: Id, extra = '') => {
  const path = containerId
    ? `${containerPath(containerId)}/files/signedURL?${query({ fileId: id })}`
    : `/kelvo/attachment/attachment/url?${query({ objectId: id })}`;
  return read<{ signedURL?: string; data?: string }>(extra ? `${path}&${extra}` : path);
};

const viewing = '/kelvo/doc/viewing';

export const getThumbnailUrl = (containerId: Id, fileId: Id, thumbnailSize?: string, versionIndex?: number) =>
  requestJSON<Held<string>>(
    `${viewing}/containers/${containerId}/files/thumbnailUrl?${query({ fileId, thumbnailSize, versionIndex })}`,
  );

export const getViewToken = (containerId: Id, fileId: Id, versionIndex?: number) =>
  requestJSON<Held<string>>(`${viewing}/containers/${containerId}/files/viewToken?${query({ fileId, versionIndex })}`);

/** The code with which the server shows a file that has no viewer of its own. */
export const getViewCode = (containerId: Id, fileId: Id) =>
  requestJSON<Held<string>>(`${viewing}/containers/${containerId}/files/viewCode?${query({ fileId })}`);

export const getAttachmentViewCode = (objectId: Id) =>
  requestJSON<Held<string>>(`/kelvo/attachment/attachment/preview?${query({ objectId })}`);

/** The address at which the server shows an office file. */
export const getOfficeAddress = (containerId: Id | null | undefined, id: Id) =>
  send<Held<string>>(
    'POST',
    containerId
      ? `${viewing}/app/containers/${containerId}/files/viewingUrl?${query({ fileId: id })}`
      : `/kelvo/attachment/attachment/viewingUrl?${query({ objectId: id })}`,
    {},
    { kind: 'read' },
  );

export const createDocShare = (
  containerId: Id,
  fileId: Id,
  encrypt = true,
  expireTime?: number,
  privilege?: string,
) => {
  const more = query({ expireTime: expireTime || undefined, privilege: privilege || undefined });
  const path = `/kelvo/doc/share/containers/${containerId}/files/${fileId}?&${query({ encrypt })}`;
  return send<DocShare>('POST', more ? `${path}&${more}` : path);
};

export interface StandardShare {
  encrypt: boolean;
  expireTime: number | '';
  file: { containerId: Id; fileId: Id; fileName: string; folder: boolean };
  /** "download", or empty. */
  privilege: string;
}

export const createStandardDocShare = (fileId: Id, moduleCode: string, share: StandardShare) =>
  send<DocShare>('POST', `/kelvo/doc/share/files/${fileId}?${query({ moduleCode })}`, share);

export const buildShareUrl = (token: string): string => `${serverUrl}/share.html?${query({ t: token })}`;

/** The groups in which the versions of a module are listed. */
export const getVersionGroups = (moduleCode = '') =>
  readList<{ id: Id; code: string; name: string }>(
    `/kelvo/doc/docVersions/versionGroups?moduleCode=${moduleCode}`,
    {},
    { kind: 'kept' },
  );

interface SectionedModel {
  containerId?: Id;
  fileId?: Id;
  /** Set for several models shown as one. Their sections are stored by building. */
  integrateId?: Id;
  sourceId?: Id;
}

/** The saved sections of a model, the last one first. */
export const getSectionSchemes = ({ containerId, fileId, integrateId, sourceId }: SectionedModel) => {
  const page = { page: 0, size: 1000, sort: 'updateTime,desc' };
  const wanted = integrateId ? { fileId: sourceId, ...page, sourceType: 'GENERAL_INTEGRATION' } : { fileId, ...page };
  return requestJSON<object>(`/design/model/containers/${containerId}/modelCutSchemes/list/page?${query(wanted)}`);
};

/** The formats into which the server has converted a file for viewing. */
export const getDocFileConversions = (containerId: Id, fileId: Id, versionIndex?: number, suffix?: string) =>
  read<object>(`/kelvo/conversions/kdoc/containers/${containerId}/files/${fileId}${tail({ versionIndex, suffix })}`);

/** Succeeds if a file with this id or path exists. */
export const getDocFileExtProperties = (containerId: Id, fileId?: Id, filePath?: string) =>
  requestJSON<object>(`${containerPath(containerId)}/files/extProperties${tail({ fileId, filePath })}`);

/** The path of a file from the root of its container, such as "/设计文件/一层.pdf". */
export const getFilePath = async (containerId: Id, fileId: Id, versionIndex: Id) => {
  const path = `${containerPath(containerId)}/files`;
  const revision = await requestJSON<Held<Id>>(`${path}/${fileId}/versionIndices/${versionIndex}/meta`);
  const revisionId = revision?.data?.data;
  if (!revisionId) return undefined;
  return (await requestJSON<{ fileNamePath?: string }>(`${path}/meta/path?${query({ fileId, revisionId })}`))?.data
    ?.fileNamePath;
};
