/*
 * Uploads a file in two steps: the document service issues a code for the target, then the content
 * is sent with that code. UploadTask finds the source file, calls doUpload and stores the reply,
 * which must contain an objectId or id.
 */
import { t } from '#/core/i18n';
import type { Id } from '#/core/ids';
import { type DocumentUpload, getDocumentUploadCode } from '#/services/documents/storedFiles';
import { type UploadSource, uploadFileBlob } from '#/transport/uploads';
import type { FileTaskData, TaskPlace } from '../OfflineFileTask';
import { fullFileName, type SourceFile, type UploadData, UploadTask } from './UploadTask';

type Upload = DocumentUpload & Omit<UploadSource, 'name'> & { randomKey?: string };

/** Uploads one file to a folder of the document store. */
const kdocUploadFilesOffline = async ({ file, path, taskCallback, thumbnailPath, randomKey, ...place }: Upload) => {
  const { projectId, versionId, name, size, parentId, filePath } = place;
  // A size of 0 counts as missing, so an empty file fails before a code is requested. Either
  // parentId or filePath is enough.
  if (!projectId || !versionId || !name || !size || !(parentId || filePath)) throw new Error(t('参数无效！'));
  const code = await getDocumentUploadCode(place);
  if (!code) throw new Error(t('没有获取到有效的操作码！'));
  const content = file ? { file } : { path: `file://${path}`, thumbnailPath };
  return uploadFileBlob(randomKey, { name, taskCallback, ...content }, code);
};

interface DocumentData extends UploadData {
  baseUrl: string;
  projectId: Id;
  versionId: Id;
  parentId?: Id;
  filePath?: string;
}

/** Uploads a file to a folder of the document store. */
export class KDocUploadTask extends UploadTask<DocumentData> {
  constructor(place: TaskPlace, data: FileTaskData) {
    // The project of the task's place applies unless extData names another.
    super(place, data, { baseUrl: '/doc', projectId: place.projectId });
  }

  protected async doUpload({ path, name, extension, digest, length }: SourceFile) {
    const { baseUrl, projectId, versionId, parentId, filePath } = this.extData;
    // "plan.v2" with extension "pdf" is sent as "plan.v2.pdf", but "plan" stays "plan".
    return kdocUploadFilesOffline({
      ...{ baseUrl, projectId, versionId, parentId, filePath, path, digest },
      name: fullFileName(name, extension),
      size: length,
      randomKey: this.state.id,
      taskCallback: this.taskCallbackData,
    });
  }
}
