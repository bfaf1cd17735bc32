import { DOCTYPE_MODEL, docTypeToBaseUrl } from '#/core/constants';
import type { Id } from '#/core/ids';
import { storage } from '#/core/session';
import type { BimFile } from '#/services/bimFiles';
import type { DocRoot, DocVersion } from '#/services/documents';
import type { ElementProperties } from '#/services/models';
import type { JsonReply } from '#/transport/request';
import { ProjectTable } from './ProjectTable';

/** A drawing, model or folder, as stored on the device. */
export type StoredFile = Partial<BimFile> &
  Pick<BimFile, 'fileId' | 'name'> & {
    /** The real parent folder of a file at the top, whose `parentId` is "0". */
    pId?: Id;
    /** The version to which the file belongs. */
    workspaceId?: Id;
    versionName?: string;
    /** The newest revision, if it is not converted and an earlier one is listed. */
    newestIndex?: number;
  };

const modelBase = docTypeToBaseUrl(DOCTYPE_MODEL);

/** The keys under which the device stores replies of the server. */
export const projectDataKeys = {
  versions: (projectId: Id, base = modelBase) => `${base}/${projectId}/docVersions`,
  root: (projectId: Id, versionId: Id, base = modelBase) => `${base}/${projectId}/${versionId}/root`,
  files: (projectId: Id, versionId: Id, base = modelBase) => `${base}/${projectId}/${versionId}/file/children`,
  companies: (projectId: Id) => `/pmbasic/projects/${projectId}/supporters`,
  people: (projectId: Id, companyId: Id) =>
    `/pmbasic/projects/${projectId}/coperationCorps/${companyId}/coperationRoles`,
  elementProperty: (projectId: Id, versionId: Id | undefined, fileId: Id, elementId: Id) =>
    `/kelvo/model/data/${projectId}/containers/${versionId}/files/${fileId}/elements/property/${elementId}`,
};

/** Replies of the server about the current project, stored for offline work. */
export class OfflineProjectDataStore extends ProjectTable {
  constructor() {
    super('projectData');
  }

  /** Whether any firm of the project has members. */
  async isHasPersons(): Promise<boolean> {
    const firms = await this.queryDataValueJson<JsonReply<{ coperationId: Id }[]>>(
      projectDataKeys.companies(this.projectId),
    );
    for (const { coperationId } of firms?.data ?? []) {
      const people = await this.queryDataValueJson<JsonReply<unknown[]>>(
        projectDataKeys.people(this.projectId, coperationId),
      );
      if (people?.data?.length) return true;
    }
    return false;
  }

  /** An empty reply may come from a broken gateway. Without a network, an empty list would hide the downloaded files. */
  private async keepList(key: string, list: readonly unknown[]): Promise<void> {
    if (list.length || !(await this.queryDataValueJson<unknown[]>(key))?.length) await this.updateJson(key, list);
  }

  setModelVersions(projectId: Id, base: string, versions: readonly DocVersion[]): Promise<void> {
    return this.keepList(projectDataKeys.versions(projectId, base), versions);
  }

  /** The newest version comes first. */
  getModelVersions(projectId: Id, base?: string): Promise<DocVersion[] | null> {
    return this.queryDataValueJson(projectDataKeys.versions(projectId, base));
  }

  setModelDocRootDir(projectId: Id, versionId: Id, base: string, root: DocRoot): Promise<void> {
    return this.updateJson(projectDataKeys.root(projectId, versionId, base), root);
  }

  getModelDocRootDir(projectId: Id, versionId: Id, base?: string): Promise<DocRoot | null> {
    return this.queryDataValueJson(projectDataKeys.root(projectId, versionId, base));
  }

  setModelList(projectId: Id, versionId: Id, list: readonly StoredFile[], base?: string): Promise<void> {
    return this.keepList(projectDataKeys.files(projectId, versionId, base), list);
  }

  /** All files and folders of a version, by default of the latest one. */
  async getModelList(projectId: Id = this.projectId, versionId?: Id, base?: string): Promise<StoredFile[] | null> {
    const version = versionId ?? storage.getLatestVersionId(projectId, base);
    return version ? this.queryDataValueJson(projectDataKeys.files(projectId, version, base)) : null;
  }

  /** The files of several versions. A file in more than one of them is taken from the first. */
  async getAllModelList(projectId: Id, versionIds: readonly Id[], base?: string): Promise<StoredFile[]> {
    const all = new Map<string, StoredFile>();
    for (const versionId of versionIds) {
      for (const file of (await this.getModelList(projectId, versionId, base)) ?? []) {
        if (!all.has(String(file.fileId))) all.set(String(file.fileId), file);
      }
    }
    return [...all.values()];
  }

  getModelElementProperty(
    ...element: Parameters<typeof projectDataKeys.elementProperty>
  ): Promise<JsonReply<{ data?: ElementProperties }> | null> {
    return this.queryDataValueJson(projectDataKeys.elementProperty(...element));
  }
}
