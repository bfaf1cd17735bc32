import { DOCTYPE_DRAWING, DOCTYPE_MODEL, type DocType, docTypeToBaseUrl } from '#/core/constants';
import { type Id, sameId } from '#/core/ids';
import { storage } from '#/core/session';
import { exists } from '#/platform/storage/files';
import type { LocalTableBase } from '#/platform/storage/table';
import { removeFolder } from '#/platform/storage/zip';
import type { DocVersion } from '#/services/documents';
import { rootPath } from '../dataFolders';
import { LocalStaticServer } from '../fileTasks/store/LocalStaticServer';
import { FileTree } from './FileTree';
import { loadVersionFiles } from './loadVersionFiles';
import { OfflineProjectDataStore, type StoredFile } from './OfflineProjectDataStore';
import { type PackageRow, Packages } from './Packages';
import { ProjectTable } from './ProjectTable';

const columns = ['versionId', 'fileId', 'versionIndex', 'done', 'size', 'updateTime', 'name'] as const;

const holder = 'packages';

/**
 * The web address of a file, given its path below the store's root. The page that shows it must keep the server
 * running.
 */
const webAddress = async (path: string): Promise<string> => {
  // The path contains the phone number that the user had at the time of the download, so the folder is taken from it.
  const projectFolder = path.split('/').slice(0, 3).join('/');
  const root = await LocalStaticServer.startServer(holder, `${rootPath}${projectFolder}`);
  await LocalStaticServer.stopServer(holder);
  return `${root}${path.split('/').map(encodeURIComponent).join('/')}`;
};

/** The models of the current project that the current user has on the device. */
export class ModelManagerBase extends ProjectTable<PackageRow> {
  private readonly data = new OfflineProjectDataStore();
  readonly baseUrl: string;

  constructor(docType: DocType = DOCTYPE_MODEL) {
    super(docType === DOCTYPE_DRAWING ? 'drawingPackages' : 'modelPackages', columns);
    this.baseUrl = docTypeToBaseUrl(docType);
  }

  protected override async dropLost(rows: LocalTableBase<PackageRow>): Promise<void> {
    const known = await rows.queryData('true', 'done');
    const isLost = async ({ value }: PackageRow) => !(await exists(`${rootPath}${value}`));
    // Backups contain none of the packages. If the first one is here, none was lost.
    if (!known[0] || !(await isLost(known[0]))) return;
    for (const row of known) if (await isLost(row)) await rows.delete(row.key);
  }

  async save(row: PackageRow): Promise<void> {
    await (await this.table()).updateData(row);
  }

  /** The folder of a package, or null if the package is not complete. */
  async findFolder(key: string): Promise<string | null> {
    const row = (await this.table()).query(key);
    return row?.done === 'true' ? `${rootPath}${row.value}` : null;
  }

  async packages(): Promise<Packages> {
    return new Packages(await (await this.table()).queryData('true', 'done'));
  }

  /**
   * The newest package of a file, with the address of its page. With `limit`, newer revisions than that do not count.
   * `listedIndex` is the newest revision that the device knows of.
   */
  async findPackage(fileId: Id, versionId: Id, baseUrl = this.baseUrl, limit?: number) {
    const list = await this.data.getModelList(this.projectId, versionId, baseUrl);
    const file = list?.find((one) => sameId(one.fileId, fileId));
    const found = file && (await this.packages()).newest(file, versionId, limit);
    if (!found) return undefined;
    const url = await webAddress(`${found.value}/index.html`);
    const listedIndex = file.newestIndex ?? file.versionIndex;
    return { url, versionIndex: Number(found.versionIndex), listedIndex, fileName: file.name };
  }

  getDownloadOfflineAppUrl = async (...file: Parameters<ModelManagerBase['findPackage']>) =>
    (await this.findPackage(...file))?.url;

  /** The name of a file that is on the device, otherwise "". */
  async getModelNameByFileId(fileId: Id): Promise<string> {
    return (await this.packages()).ofFile(fileId)[0]?.name ?? '';
  }

  /** The latest known version. If the device has the file only in another version, that one with its name. */
  async findVersion(fileId: Id): Promise<{ versionId: Id; olderName?: string } | undefined> {
    const latest = storage.getLatestVersionId(this.projectId, this.baseUrl);
    const found = (await this.packages()).ofFile(fileId);
    const [other] = found;
    if (!other || found.some(({ versionId }) => sameId(versionId, latest)))
      return latest ? { versionId: latest } : undefined;
    const versions = (await this.data.getModelVersions(this.projectId, this.baseUrl)) ?? [];
    const { versionName } = versions.find(({ versionId }) => sameId(versionId, other.versionId)) ?? {};
    return { versionId: other.versionId, olderName: versionName };
  }

  /** Whether the latest version no longer contains a file. */
  async isModelDelete(fileId: Id): Promise<boolean> {
    const versionId = storage.getLatestVersionId(this.projectId, this.baseUrl);
    const holds = (list: readonly StoredFile[]) => list.some((one) => sameId(one.fileId, fileId));
    const known = await this.data.getModelList(this.projectId, versionId, this.baseUrl);
    if (!versionId || !known?.length || holds(known)) return false;
    // The file may be newer than the stored list.
    return !holds(await loadVersionFiles(this.projectId, versionId, this.baseUrl));
  }

  /**
   * The files of a version that are on the device, each with the revision that opens, and their folders. `isPaper` says
   * which files were downloaded as documents, without a package.
   */
  async getDownloadedModelListByVersion(
    projectId: Id,
    versionId: Id,
    baseUrl = this.baseUrl,
    isPaper = (_fileId: Id) => false,
  ): Promise<StoredFile[]> {
    const list = (await this.data.getModelList(projectId, versionId, baseUrl)) ?? [];
    const packages = await this.packages();
    if (!list.some((file) => packages.newest(file, versionId))) return [];
    const isHere = (file: StoredFile) => Boolean(packages.newest(file, versionId)) || isPaper(file.fileId);
    const tree = new FileTree(list);
    return list.flatMap((file) => {
      if (file.folder) return tree.filesUnder(file.fileId).some(isHere) ? file : [];
      const found = packages.newest(file, versionId);
      const revision = { fileId: file.fileId, versionId, versionIndex: Number(found?.versionIndex) };
      return found ? { ...file, imgInfo: revision } : isHere(file) ? file : [];
    });
  }

  /** The same for all released versions. A file in several versions is taken from the newest one. */
  async getDownloadedModelList(projectId: Id, baseUrl = this.baseUrl): Promise<StoredFile[]> {
    const versions = (await this.data.getModelVersions(projectId, baseUrl)) ?? [];
    const all = new Map<string, StoredFile>();
    for (const { versionId, versionName } of versions.filter(({ released }) => released)) {
      for (const file of await this.getDownloadedModelListByVersion(projectId, versionId, baseUrl)) {
        if (!all.has(String(file.fileId))) all.set(String(file.fileId), { ...file, versionName });
      }
    }
    return [...all.values()];
  }

  async searchModuleBlueprint(projectId: Id, name: string): Promise<StoredFile[]> {
    const files = await this.getDownloadedModelList(projectId);
    return files.filter((file) => !file.folder && file.name.includes(name));
  }

  /** The version to show first in a list of the files on the device: the newest one that has any of them. */
  async getDefaultVersion(versions: readonly DocVersion[]): Promise<DocVersion | undefined> {
    const { rows } = await this.packages();
    return versions.find((one) => rows.some((row) => sameId(row.versionId, one.versionId))) ?? versions[0];
  }

  /** Deletes all revisions of a file from the device. */
  async deleteModel({ fileId }: Pick<StoredFile, 'fileId'>, versionId: Id): Promise<void> {
    for (const row of (await this.packages()).ofFile(fileId, versionId)) await this.remove(row);
  }

  /** Deletes all packages from the device. */
  async clear(): Promise<void> {
    for (const row of (await this.packages()).rows) await this.remove(row);
    await this.removeUnfinished();
  }

  /** The size of all packages, in megabytes. */
  async getDownloadedModelSize(): Promise<number> {
    return (await this.packages()).rows.reduce((sum, { size }) => sum + Number(size), 0);
  }

  /** Deletes packages whose download or deletion was interrupted. No page shows them, but they take space. */
  async removeUnfinished(): Promise<void> {
    for (const row of await (await this.table()).queryData('false', 'done')) await this.remove(row);
  }

  private async remove(row: PackageRow): Promise<void> {
    await this.save({ ...row, done: 'false' });
    await removeFolder(`${rootPath}${row.value}`);
    await this.delete(row.key);
  }
}

/** The same for drawings. */
export class BlueprintManagerBase extends ModelManagerBase {
  constructor() {
    super(DOCTYPE_DRAWING);
  }
}

export const managerOf = (docType: DocType): ModelManagerBase =>
  docType === DOCTYPE_MODEL ? new ModelManagerBase() : new BlueprintManagerBase();
