import type { Context } from '../context';
import { type Container, containers } from '../data/documents/containers';
import type { DocumentFile } from '../data/documents/documentFile';
import { sampleContent } from '../data/documents/samples';
import { fileAddress, type StoredFile, storeFile } from '../files';
import { Refusal } from '../refusal';
import { mayChange, type Privilege, privileges } from './rights';

const gone = () => new Refusal(404, '文件不存在或已删除');

/** The container, if it belongs to the request's tenant. */
export function containerOf(context: Context, id: string): Container {
  const container = context.state.of(containers).find((one) => one.id === id);
  if (!container || container.tenantId !== context.member.tenantId) throw gone();
  return container;
}

/** The file, unless it or a parent folder is in the recycle bin. */
export function presentFile(container: Container, fileId: string): DocumentFile | undefined {
  const file = container.files.get(fileId);
  if (!file || file.deletedAt) return undefined;
  return file.parentId === container.rootId || presentFile(container, file.parentId) ? file : undefined;
}

export function fileOf(container: Container, fileId: string): DocumentFile {
  const file = presentFile(container, fileId);
  if (!file) throw gone();
  return file;
}

/** A file that the member may view. */
export function viewableFile(context: Context, containerId: string, fileId: string): DocumentFile {
  const container = containerOf(context, containerId);
  const file = fileOf(container, fileId);
  if (!mayChange(context, container, file, 'view')) throw new Refusal(403, '您没有操作权限');
  return file;
}

/** Throws if the folder no longer exists, or if the member lacks the right. */
export function openFolder(context: Context, container: Container, folderId: string, privilege: Privilege) {
  if (folderId !== container.rootId && !fileOf(container, folderId).folder) throw gone();
  if (!privileges(context, container, folderId)[privilege]) throw new Refusal(403, '您没有操作权限');
}

const present = (container: Container) => [...container.files.values()].filter((file) => !file.deletedAt);

export const childrenOf = (container: Container, folderId: string): DocumentFile[] =>
  present(container).filter((file) => file.parentId === folderId);

export const descendantsOf = (container: Container, folderId: string): DocumentFile[] =>
  childrenOf(container, folderId).flatMap((file) =>
    file.folder ? [file, ...descendantsOf(container, file.fileId)] : [file],
  );

/** The names from the root to the file, such as "/设计文件/一层.pdf". */
export const pathOf = (container: Container, fileId: string): string => {
  const file = container.files.get(fileId);
  return file ? `${pathOf(container, file.parentId)}/${file.name}` : '';
};

export const namesake = (container: Container, folderId: string, name: string, folder?: boolean) =>
  childrenOf(container, folderId).find(
    (file) => file.name === name && (folder === undefined || Boolean(file.folder) === folder),
  );

/** The address of the file's content, which needs no login. */
export function addressOf(context: Context, file: DocumentFile): string {
  if (!file.objectId && file.sample) {
    file.objectId = storeFile(context, file.name, sampleContent(file.sample)).objectId;
  }
  if (!file.objectId) throw gone();
  return fileAddress(context, file.objectId);
}

/** Adds an uploaded file to a folder, or a new revision if a file with that name exists. */
export function keepUpload(context: Context, container: Container, folderId: string, stored: StoredFile): StoredFile {
  openFolder(context, container, folderId, 'create');
  const { name, length, objectId, uploadTime: createTime } = stored;
  const former = namesake(container, folderId, name, false);
  const fileId = former?.fileId ?? String(context.newId());
  const versionIndex = (former?.versionIndex ?? 0) + 1;
  container.files.set(fileId, {
    fileId,
    name,
    length,
    objectId,
    createTime,
    parentId: folderId,
    folder: false,
    versionIndex,
    creatorId: context.member.id,
    creatorName: context.user.name,
  });
  return { ...stored, objectId: fileId, versionIndex };
}
