import { fromUint8Array } from 'js-base64';
import { t } from '#/core/i18n';
import { exists, unlink } from '#/platform/storage/files';
import { localIdPrefix } from '#/transport/localIds';
import { type UploadSourceFile, uploadAll } from '#/transport/uploads';
import { OfflineFormData } from '../../dataFolders';
import { copyInto, replaceFile } from '../../safeFiles';
import { randomKey } from '../randomKey';
import { newItem, type TaskItem } from '../TaskItem';
import { filePath, pathBeside, previewPath, saveAddress } from './attachments';

/**
 * A file that was picked for a form, copied into the offline store. The form refers to it by `id` until it is uploaded.
 */
export interface FileTask extends TaskItem {
  path: string;
  thumbnailPath?: string;
  name: string;
  extension: string;
  digest: string;
  length: number;
  /** Set once the server has the file. */
  objectId?: string;
}

/** The entries of the store that belong to a file. */
export const namesOf = (id: string): string[] => [id, previewPath(id), filePath(id)];

const plainPath = (path: string) => path.replace(/^file:\/\//, '');

const endingOf = (name = '') => /\.(\w+)$/.exec(name)?.[1];

/** Browsers provide the file itself, phones its path. */
const copyPicked = async ({ path = '', file }: UploadSourceFile, target: string): Promise<void> => {
  if (!file) return copyInto(plainPath(path), target);
  await replaceFile(target, fromUint8Array(new Uint8Array(await file.arrayBuffer())), 'base64');
};

/** Copies a picked file into the store, where requests find it by its id like a file on the server. */
export const storePickedFile = async (file: UploadSourceFile, owner: string): Promise<FileTask> => {
  const { name, thumbnailPath: thumbnail } = file;
  const id = localIdPrefix + randomKey();
  const store = OfflineFormData(owner);
  // The copy of a file in an interrupted form has a path without an extension.
  const extension = endingOf(file.path) ?? endingOf(name) ?? 'png';
  const path = pathBeside(store, id, extension);
  await copyPicked(file, path);
  const thumbnailPath = thumbnail && `${path}.png`;
  if (thumbnailPath) await copyInto(plainPath(thumbnail), thumbnailPath);
  await saveAddress(store, previewPath(id), thumbnailPath || path);
  await saveAddress(store, filePath(id), path);

  const { digest, length, ctime } = await store.digestInfo(path, path);
  const facts = { name, digest, length, extension: file.extension || extension };
  return newItem<FileTask>({ id, taskName: name, dataKey: digest, ctime, path, thumbnailPath, ...facts });
};

/** Uploads a file, unless this was done before. */
export const uploadFile = async (file: FileTask): Promise<void> => {
  const { id, path, digest, length, name, objectId } = file;
  if (objectId) return;
  const [stored] = await uploadAll([{ name, length, md5: digest, path, randomKey: id }]);
  if (!stored) throw new Error(t('上传文件失败'));
  file.objectId = stored.objectId;
};

/** Deletes what `storePickedFile` has stored. */
export const deletePickedFile = async ({ id, path, thumbnailPath }: FileTask, owner: string): Promise<void> => {
  const store = OfflineFormData(owner);
  for (const name of [previewPath(id), filePath(id)]) await store.removeData(name);
  for (const one of [thumbnailPath, path]) if (one && (await exists(one))) await unlink(one);
};
