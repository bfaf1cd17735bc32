/*
 * Download tasks that differ from DownloadTask in how they get the address or in their defaults.
 * The inherited run calls getDownloadUrl only if the store lacks the file or noCache is set, so
 * the address is requested just before the transfer. The defaults given to the constructors yield
 * to the task's own extData.
 */
import type { Id } from '#/core/ids';
import {
  getDocumentAddress,
  getDocumentPictureAddress,
  getModelPackageAddress,
} from '#/services/documents/storedFiles';
import { getBimFileUrlPreview, getBimFileUrlThumbnail } from '#/transport/uploads';
import type { FileTaskData, TaskPlace } from '../OfflineFileTask';
import { type DownloadData, DownloadTask } from './DownloadTask';

interface DocumentData extends DownloadData {
  /** Path of the document service. */
  baseUrl: string;
  workspaceId: Id;
  fileId: Id;
  isThumbnail?: boolean;
  thumbnailSize?: string;
  versionIndex?: number;
}

/** A file of the document store, or its thumbnail. */
export class KDocDownloadTask extends DownloadTask<DocumentData> {
  constructor(place: TaskPlace, data: FileTaskData) {
    // Without isThumbnail in extData the task fetches the thumbnail; the document itself needs an
    // explicit false.
    super(place, data, { baseUrl: '/kelvo/doc', isThumbnail: true, thumbnailSize: 'LARGE' });
  }

  protected getDownloadUrl() {
    const { baseUrl, workspaceId, fileId, isThumbnail } = this.extData;
    return isThumbnail
      ? getDocumentPictureAddress(baseUrl, workspaceId, fileId, this.extData)
      : getDocumentAddress(baseUrl, workspaceId, fileId);
  }
}

/** The package with which a model opens offline. */
export class BimDownloadTask extends DownloadTask<DocumentData> {
  constructor(place: TaskPlace, data: FileTaskData) {
    super(place, data, { needUnzip: true, needRemoveSubFolder: true });
  }

  protected getDownloadUrl() {
    return getModelPackageAddress(this.extData.workspaceId, this.extData.fileId);
  }
}

/** An attachment, or its thumbnail. */
export class PfoDownloadTask extends DownloadTask<DownloadData & { objectId: string; isThumbnail?: boolean }> {
  protected async getDownloadUrl() {
    const { objectId, isThumbnail } = this.extData;
    const ask = isThumbnail ? getBimFileUrlThumbnail : getBimFileUrlPreview;
    // Kept from the callback, so that a failed task shows this reason instead of the general
    // message of noAddress.
    let reason: unknown;
    const url = await ask(objectId, (_found, value) => {
      reason = value;
    });
    if (!url && reason) throw reason;
    return url;
  }
}

/** An archive that is used unpacked: a web module, or another package. */
export class PackageDownloadTask extends DownloadTask {
  constructor(place: TaskPlace, data: FileTaskData) {
    // The archive is stored as "zip" unless extData names an extension, and deleted after
    // unpacking, even if that fails.
    super(place, data, { needUnzip: true });
  }
}
