import type { Id } from '#/core/ids';
import { logError } from '#/core/log';
import { storage } from '#/core/session';
import { exists, readDir, unlink, writeFile } from '#/platform/storage/files';
import { rootPath } from './dataFolders';

/** This is below the folder that the local server serves, so that web views can open packages. */
const ROOT = `${rootPath}/bimcache`;

/** Keeps photos and videos of the cache out of the system's gallery. */
const MARKER = '.nomedia';

/** A safe file name, whatever the server or a user has put into it. */
const safeName = (...parts: (Id | undefined)[]): string => parts.join('').replace(/[\\/]/g, '_').replace(/^\.+$/, '_');

/** Writing a file also creates the folders above it. */
const makeFolder = async (folder: string): Promise<void> => {
  if (!(await exists(`${folder}/${MARKER}`))) await writeFile(`${folder}/${MARKER}`, '');
};

const createdFolder = (folder: string): string => {
  makeFolder(folder).catch((error: unknown) => logError('a folder for models and drawings', error));
  return folder;
};

const presentProject = (): string | undefined => {
  const tenantId = storage.getTenantId();
  const { accountInfo, qrnAccountId } = Object(storage.loadUserInfo());
  const user = String(accountInfo?.phone || qrnAccountId || '').trim();
  return tenantId ? safeName(user, '_', tenantId, '_', storage.loadProject() ?? undefined) : undefined;
};

/**
 * The folders for the models, drawings and documents on the device. Each user, tenant and project has its own. An
 * instance belongs to those that are current when it is created.
 */
export class DirManager {
  private readonly projectName = presentProject();

  getRootPath = (): string => ROOT;
  getProjectName = (): string | undefined => this.projectName;
  getProjectPath = (): string => `${ROOT}/${this.projectName ?? 'none'}`;
  getImagePath = (): string => `${this.getProjectPath()}/img`;
  getVideoPath = (): string => `${this.getProjectPath()}/video`;
  getDocumentPath = (): string => `${this.getProjectPath()}/document`;
  getDownloadPath = (): string => `${this.getProjectPath()}/download`;
  getIntegrateModelPath = (): string => createdFolder(`${this.getProjectPath()}/integrateModel`);

  /** Packages of models and drawings. */
  getModelPath = (versionId: Id): string => createdFolder(`${this.getProjectPath()}/bimModel/${safeName(versionId)}`);
  getModelPathByVersionId = (versionId: Id): string => this.getModelPath(versionId);
  getModelPathByVersionIndex = (versionId: Id, versionIndex: Id): string =>
    createdFolder(`${this.getProjectPath()}/bimModel/${safeName(versionId)}/${safeName(versionIndex)}`);

  /** The picture of an attachment, or with a prefix that of a file in this workspace. */
  getImagePathById = (id: Id, prefix?: Id): string =>
    `${this.getImagePath()}/${prefix ? safeName('img_', prefix, '_', id) : safeName('img_', id)}.png`;
  getImagePathByName = (name: string): string => `${this.getImagePath()}/${safeName(name)}`;
  getModelImagePath = (fileId: Id, versionId: Id, versionIndex: Id): string =>
    `${this.getImagePath()}/${safeName('model_', fileId, '_', versionId, '_', versionIndex)}.png`;
  getMarkupImagePath = (versionId: Id, markupId: Id): string =>
    `${this.getImagePath()}/${safeName('markup_', versionId, '_', markupId)}.png`;
  getDocModelThumbnailUrl = (containerId: Id, fileId: Id, size?: string, versionIndex?: Id): string => {
    const revision = versionIndex ? `_${versionIndex}_${size}` : '';
    return `${this.getImagePath()}/${safeName('docmodel_', fileId, '_', containerId, revision)}.png`;
  };
  getOriginImagePathById = (id: Id): string => `${this.getImagePath()}/${safeName(id)}_.png`;
  getOriginVideoPathById = (id: Id): string => `${this.getVideoPath()}/${safeName(id)}_.mp4`;

  /** A document under its id, with the extension of its name. */
  getDocumentPathById(fileId?: Id, name?: string): string {
    const ending = fileId && name ? name.slice(Math.max(0, name.lastIndexOf('.'))) : '';
    return `${this.getDocumentPath()}/${safeName(fileId, ending)}`;
  }

  /** The size of all played videos in bytes. */
  async videosSize(): Promise<number> {
    const folder = this.getVideoPath();
    const files = (await exists(folder)) ? await readDir(folder) : [];
    return files.reduce((sum, { size }) => sum + size, 0);
  }

  async makeDirs(): Promise<void> {
    const folders = ['', '/img', '/video', '/download', '/document', '/integrateModel'];
    await Promise.all([ROOT, ...folders.map((name) => this.getProjectPath() + name)].map(makeFolder));
  }

  /** Deletes everything that is stored for the project. */
  async clear(): Promise<void> {
    const folder = this.getProjectPath();
    if (await exists(folder)) await unlink(folder);
    await this.makeDirs();
  }

  exist = (path: string): Promise<boolean> => exists(path);
}
