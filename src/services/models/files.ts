import type { Id } from '#/core/ids';
import { type QueryValues, query } from '#/transport/query';
import { type RequestOptions, requestJSON } from '#/transport/request';
import type { BatchResult, DocItem, DocVersion } from '../documents/api';

interface Held<T> {
  data?: T;
}

const send = <T>(method: RequestOptions['method'], path: string, body?: object, options: RequestOptions = {}) =>
  requestJSON<T>(path, { method, ...(body && { body: JSON.stringify(body) }), ...options });

const set = (values: QueryValues) => query(Object.fromEntries(Object.entries(values).filter(([, value]) => value)));

const versionPath = (projectId: Id, versionId: Id) => `/model/${projectId}/modelVersions/${versionId}`;

/** A version has separate lists for models and drawings. */
const filesPath = (projectId: Id, versionId: Id, models: boolean) =>
  `${versionPath(projectId, versionId)}/${models ? 'modelFiles' : 'drawingFiles'}`;

/** The versions of a project's models, the oldest first. */
export const getModelVersions = async (projectId: Id) => {
  const reply = await send<DocVersion[]>('GET', `/model/${projectId}/modelVersions`);
  return reply?.data?.length ? { data: [...reply.data].reverse() } : reply;
};

export const getModelProjectVersion = (projectId: Id) =>
  send<Held<DocVersion[]>>('GET', `/model/${projectId}/projectVersion?${query({ t: Date.now(), projectId })}`);

export const getModelDataList = (projectId: Id, versionId: Id, _type?: unknown, fileId: Id = 0) =>
  send<DocItem[]>('GET', `${filesPath(projectId, versionId, true)}/children?${set({ fileId })}`);

export const getDrawingDataList = (projectId: Id, versionId: Id, _type?: unknown, fileId: Id = 0) =>
  send<DocItem[]>('GET', `${filesPath(projectId, versionId, false)}/children?${set({ fileId })}`);

export const getModelBimFiles = (projectId: Id, versionId: Id, buildingId: Id = 0, specialtyCode = '') =>
  send<DocItem[]>('GET', `/model/${projectId}/${versionId}/bimFiles?${set({ buildingId, specialtyCode })}`);

export const getBluePrintThumbnail = (projectId: Id, versionId: Id, fileId: Id, thumbnailSize?: string) =>
  send<Held<string>>(
    'GET',
    `/model/${projectId}/${versionId}/viewing/files/${fileId}/thumbnailUrl?${set({ thumbnailSize })}`,
  );

export const getModelDocFileChildrens = (
  projectId: Id,
  versionId: Id,
  fileId?: Id,
  models = true,
  orderByType?: string,
  order?: string,
  filePath?: string,
) =>
  send<DocItem[]>(
    'GET',
    `${filesPath(projectId, versionId, models)}/children?${set({ fileId, filePath, orderByType, order })}`,
  );

export const getModelDocFileMeta = (projectId: Id, versionId: Id, fileId?: Id, models = true, filePath?: string) =>
  send<DocItem>('GET', `${filesPath(projectId, versionId, models)}/meta?${set({ fileId, filePath })}`);

export const getModelDocFileSearch = (
  projectId: Id,
  versionId: Id,
  models = true,
  name?: string,
  suffix?: string,
  path?: string,
  createTimeFrom?: number,
  createTimeTo?: number,
  creatorId?: Id,
  creatorName?: string,
) => {
  const wanted = { name, suffix, path, createTimeFrom, createTimeTo, creatorId, creatorName };
  return send<DocItem[]>('GET', `${filesPath(projectId, versionId, models)}/files/search?${set(wanted)}`);
};

export const getModelFileUploadOperateCode = (
  projectId: Id,
  versionId: Id,
  folderPath: string,
  size: number,
  models = true,
  digest = 'project',
) =>
  send<Held<string>>('POST', `${filesPath(projectId, versionId, models)}/files/upload/operateCode`, {
    folderPath,
    size,
    digest,
  });

const relocate =
  (action: 'copy' | 'move') =>
  (projectId: Id, versionId: Id, models: boolean | undefined, fileIds: Id[], targetParentId: Id) =>
    send<BatchResult>('POST', `${filesPath(projectId, versionId, models ?? true)}/${action}/batch`, {
      fileIds,
      targetParentId,
    });

export const copyModelDocFileBatch = relocate('copy');
export const moveModelDocFileBatch = relocate('move');

/** Moves files to the recycle bin, or with `purge` deletes them for good. */
export const deleteModelDocFileBatch = (
  projectId: Id,
  versionId: Id,
  models: boolean | undefined,
  fileIds: Id[],
  purge = false,
) => send<BatchResult>('DELETE', filesPath(projectId, versionId, models ?? true), { fileIds, purge });
