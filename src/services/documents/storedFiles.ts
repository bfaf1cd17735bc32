import type { Id } from '#/core/ids';
import { query } from '#/transport/query';
import { type RequestOptions, requestJSON, requireList } from '#/transport/request';

/** Signed addresses expire soon, and changes need the server, so a stored reply is never used. */
const direct: RequestOptions = { forceFetch: true, silent: true };

interface Held<T> {
  data?: T | null;
}

const read = async <T>(path: string): Promise<T | undefined> =>
  (await requestJSON<Held<T>>(path, direct))?.data?.data ?? undefined;

const send = <T>(path: string, body: object, options: RequestOptions = {}) =>
  requestJSON<T>(path, { ...direct, ...options, method: 'POST', body: JSON.stringify(body) });

export const getDocumentAddress = async (base: string, containerId: Id, fileId: Id): Promise<string | undefined> => {
  const path = `${base}/containers/${containerId}/files/signedURL?${query({ fileId })}`;
  const { signedURL, data } =
    (await requestJSON<{ signedURL?: string; data?: string }>(path, { forceFetch: true }))?.data ?? {};
  return signedURL ?? data;
};

export const getDocumentPictureAddress = async (
  base: string,
  containerId: Id,
  fileId: Id,
  revision: { thumbnailSize?: string; versionIndex?: number } = {},
): Promise<string | undefined> => {
  const path = `${base}/viewing/containers/${containerId}/files/thumbnailUrl?${query({ fileId, ...revision })}`;
  // Some servers send the address in quotation marks.
  return (await read<string>(path))?.replaceAll('"', '');
};

/** The newest offline package of a model, or undefined if the server has built none. */
export const getModelPackageAddress = async (containerId: Id, fileId: Id): Promise<string | undefined> => {
  const path = `/kelvo/model/offline/data/${containerId}/files`;
  const databagVersion = (await read<{ databagVersion?: number }>(`${path}/${fileId}`))?.databagVersion;
  return databagVersion === undefined ? undefined : read<string>(`${path}?${query({ fileId, databagVersion })}`);
};

export interface DocumentUpload {
  /** Path of the document service. */
  baseUrl: string;
  projectId: Id;
  versionId: Id;
  name: string;
  size: number;
  digest: string;
  /** The folder, by id or by path. */
  parentId?: Id;
  filePath?: string;
}

/** Gets the permission to store one file in a document folder. */
export const getDocumentUploadCode = async (file: DocumentUpload): Promise<string | undefined> => {
  const { baseUrl, projectId, versionId, name, size, digest, parentId, filePath } = file;
  const place = parentId ? { parentId, fileName: name } : { filePath: `${filePath}${name}` };
  const path = `${baseUrl}/${projectId}/docs/versions/${versionId}/files/upload/operateCode`;
  return (await send<Held<string>>(path, { ...place, size, digest }))?.data?.data ?? undefined;
};

/** Adds uploaded photos to the project's album. A retry with the same key does not add them twice. */
export const addAlbumPhotos = (projectId: Id, photos: object[], idempotencyKey: string) =>
  send<string[]>(`/safety/${projectId}/appCloudAlbum/uploadBatch`, photos, { idempotencyKey });

/** The photos that were added to the project's album in the last days. */
export const getAlbumPhotos = async (projectIdList: Id, outOfDateDays: number) => {
  const filter = query({ projectIdList, outOfDateDays, startTime: '', endTime: '' });
  const path = `/safety/appCloudAlbum/queryAll?${filter}`;
  return requireList(await requestJSON<{ objectId?: string }[]>(path, direct));
};

/** The address and credentials of the object storage. */
export const getStorageConfig = async () =>
  (
    await requestJSON<{ code?: string; message?: string; data?: Record<string, unknown> }>('/lum-ora/storage/config', {
      ...direct,
    })
  )?.data;
