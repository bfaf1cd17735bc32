import { DOCTYPE_DRAWING, DOCTYPE_MODEL, type DocType, docTypeToBaseUrl } from '#/core/constants';
import { type Id, sameId } from '#/core/ids';
import { getDocsFilesMeta, getHistoryVersions } from '#/services/documents';
import { loadVersionFiles } from './loadVersionFiles';
import { ModelManagerBase, managerOf } from './ModelManagerBase';
import type { StoredFile } from './OfflineProjectDataStore';

/** Functions for the lists of drawings and models that can be downloaded. */
export const BimFileChooserPageUtil = {
  /** Loads all files and folders of a version from the server. */
  downloadModelAndBlueprint: (
    projectId: Id,
    versionId: Id,
    docType: DocType,
    baseUrl = docTypeToBaseUrl(docType),
  ): Promise<StoredFile[]> => loadVersionFiles(projectId, versionId, baseUrl),

  /** Whether a version was released after the newest one with a model on the device, and which one. */
  async isQualityModelUpdate(projectId: Id): Promise<{ isNeedUpdate: boolean; versionId?: Id }> {
    const { rows } = await new ModelManagerBase().packages();
    if (!rows.length) return { isNeedUpdate: false };
    const versions = await getHistoryVersions(projectId, docTypeToBaseUrl(DOCTYPE_MODEL));
    // The device may also have models of other design stages, whose versions are not in this list.
    const newest = versions.findIndex((version) => rows.some((row) => sameId(row.versionId, version.versionId)));
    const released = versions.slice(0, Math.max(newest, 0)).find((version) => version.released);
    return { isNeedUpdate: Boolean(released), versionId: released?.versionId };
  },

  /** Whether a file is on the device, and whether the server has a newer revision. */
  async isQualityModelUpdateByFileId(projectId: Id, fileId: Id, baseUrl = docTypeToBaseUrl(DOCTYPE_MODEL)) {
    const manager = managerOf(baseUrl === docTypeToBaseUrl(DOCTYPE_DRAWING) ? DOCTYPE_DRAWING : DOCTYPE_MODEL);
    const [newest] = (await manager.packages()).ofFile(fileId);
    if (!newest) return { isDownloaded: false, isNeedUpdate: false };
    const { versionIndex = 1 } = await getDocsFilesMeta(projectId, newest.versionId, fileId, baseUrl);
    return { isDownloaded: true, isNeedUpdate: versionIndex > Number(newest.versionIndex) };
  },
};
