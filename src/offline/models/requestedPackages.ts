import type { Id } from '#/core/ids';
import { logError } from '#/core/log';
import { createModelOfflineZip } from '#/services/models';
import type { StoredFile } from './OfflineProjectDataStore';
import { packageKey } from './Packages';
import { ProjectTable } from './ProjectTable';

const withoutPackage = ['pdf', 'docx', 'txt', 'word', 'doc', 'excel', 'png', 'jpg', 'jpeg', 'pptx', 'bdf', 'tmp', 'ws'];

/** Whether the server builds packages for files with this extension. */
export const isSupportOfflineZip = (suffix?: string): boolean => !withoutPackage.includes(String(suffix).toLowerCase());

/** The packages of models that the client has requested from the server. */
export class ModelOfflineStore extends ProjectTable {
  constructor(name = 'modelPackageOrders') {
    super(name);
  }

  /** Requests the packages of a version's files one after the other. Refused requests are repeated the next time. */
  async updateModelOfflineStatus(versionId: Id, files: readonly StoredFile[]): Promise<void> {
    for (const { fileId, folder, suffix, name, versionIndex } of files) {
      if (folder || !isSupportOfflineZip(suffix ?? name.split('.').pop())) continue;
      const key = packageKey(fileId, versionId, versionIndex);
      if (await this.queryDataValueJson(key)) continue;
      try {
        const answer = (await createModelOfflineZip(fileId, versionId))?.data;
        if (answer?.message === 'success' && answer.data) await this.updateJson(key, answer.data);
      } catch (error) {
        logError('生成离线包', error);
      }
    }
  }
}

/** The same for drawings. */
export class BlueprintOfflineStore extends ModelOfflineStore {
  constructor() {
    super('drawingPackageOrders');
  }
}
