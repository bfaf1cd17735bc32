import { DOCTYPE_DRAWING, DOCTYPE_MODEL, type DocType, docTypeToBaseUrl } from '#/core/constants';
import { type Id, sameId } from '#/core/ids';
import { storage } from '#/core/session';
import { exists } from '#/platform/storage/files';
import type { LocalTableBase } from '#/platform/storage/table';
import { removeFolder } from '#/platform/storage/zip';
import type { DocVersion } from '#/services/documents';
import { rootPath } from '../fileStore';
import { LocalStaticServer } from '../fileTasks/store/LocalStaticServer';
import { FileTree } from './FileTree';
import { OfflineProjectDataStore, type StoredFile } from './OfflineProjectDataStore';
import { type PackageRow, Packages } from './Packages';
import { ProjectTable } from './ProjectTable';
import { loadVersionFiles } from './versionFiles';

const columns = ['versionId', 'fileId', 'versionIndex', 'done', 'size', 'updateTime', 'name'] as const;

const holder = 'packages';

/** The web address of a file below the store's root. Whoever shows it keeps the server running. */
const webAddress = async (path: string): Promise<string> => {
  // It was named after the phone number that the user had when he downloaded the package.
  const projectFolder = path.split('/').slice(0, 3).join('/');
  const root = await LocalStaticServer.startServer(holder, `${rootPath}${projectFolder}`);
  await LocalStaticServer.stopServer(holder);
  return `${root}${path.split('/').map(encodeURIComponent).join('/')}`;
};

/** The models that the present user has on the device, of the present project. */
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
    // They are lost together, so one tells of the others.
    if (!known[0] || !(await isLost(known[0]))) return;
    for (const row of known) if (await isLost(row)) await rows.delete(row.key);
  }

  async save(row: PackageRow): Promise<void> {
    await (await this.table()).updateData(row);
  }

  /** Where a whole package lies. */
  async findFolder(key: string): Promise<string | null> {
    const row = (await this.table()).query(key);
    return row?.done === 'true' ? `${rootPath}${row.value}` : null;
  }

  async packages(): Promise<Packages> {
    return new Packages(await (await this.table()).queryData('true', 'done'));
  }

  /** The newest package of a file, and where its page is served; with `limit`, none newer than that revision. */
  async findPackage(fileId: Id, versionId: Id, baseUrl = this.baseUrl, limit?: number) {
    const list = await this.data.getModelList(this.projectId, versionId, baseUrl);
    const file = list?.find((one) => sameId(one.fileId, fileId));
    const found = file && (await this.packages()).newest(file, versionId, limit);
    if (!found) return undefined;
    const url = await webAddress(`${found.value}/index.html`);
    return { url, versionIndex: Number(found.versionIndex), fileName: file.name };
  }

  getDownloadOfflineAppUrl = async (...file: Parameters<ModelManagerBase['findPackage']>) =>
    (await this.findPackage(...file))?.url;

  /** The name of a file that is on the device; empty for any other. */
  async getModelNameByFileId(fileId: Id): Promise<string> {
    return (await this.packages()).ofFile(fileId)[0]?.name ?? '';
  }

  /** The latest version known; where the device has a file of another one only, that one with its name. */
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

  /** Whether a file has left the latest version. */
  async isModelDelete(fileId: Id): Promise<boolean> {
    const versionId = storage.getLatestVersionId(this.projectId, this.baseUrl);
    const holds = (list: readonly StoredFile[]) => list.some((one) => sameId(one.fileId, fileId));
    const known = await this.data.getModelList(this.projectId, versionId, this.baseUrl);
    if (!versionId || !known?.length || holds(known)) return false;
    // The file may be newer than what the device knows.
    return !holds(await loadVersionFiles(this.projectId, versionId, this.baseUrl));
  }

  /**
   * What is on the device of a version: the files, each with the revision that opens, and their folders; beside packages
   * also what `isPaper` says was downloaded by itself.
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

  /** The same over all released versions. What is in several comes from the newest. */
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

  /** Where somebody looks first for what is on the device: the newest version that has any of it. */
  async getDefaultVersion(versions: readonly DocVersion[]): Promise<DocVersion | undefined> {
    const { rows } = await this.packages();
    return versions.find((one) => rows.some((row) => sameId(row.versionId, one.versionId))) ?? versions[0];
  }

  /** Takes every revision of a file off the device. */
  async deleteModel({ fileId }: Pick<StoredFile, 'fileId'>, versionId: Id): Promise<void> {
    for (const row of (await this.packages()).ofFile(fileId, versionId)) await this.remove(row);
  }

  /** Takes everything off the device. */
  async clear(): Promise<void> {
    for (const row of (await this.packages()).rows) await this.remove(row);
    await this.removeUnfinished();
  }

  /** Megabytes of all packages. */
  async getDownloadedModelSize(): Promise<number> {
    return (await this.packages()).rows.reduce((sum, { size }) => sum + Number(size), 0);
  }

  /** What was broken off on its way to the device, or from it, would fill it unseen. */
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
