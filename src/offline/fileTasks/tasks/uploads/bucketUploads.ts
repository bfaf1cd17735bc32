/*
 * Puts a local file into a bucket of an external storage and turns the outcome into the result of
 * an upload task. Both kinds of task first get complete credentials through `bucketOf` and then
 * share `put`, which starts the transfer and reports it to the task's callbacks. They differ in
 * where the credentials come from: the task's own data, or a request to the server just before the
 * upload.
 */
import { t } from '#/core/i18n';
import { type Bucket, putObject, type StorageKind } from '#/platform/storage/objectStorage';
import { getStorageConfig } from '#/services/documents/storedFiles';
import type { FileTaskData, TaskPlace } from '../OfflineFileTask';
import { type SourceFile, type UploadData, type UploadResult, UploadTask } from './UploadTask';

interface BucketData extends UploadData, Partial<Bucket> {
  objectKey: string;
  /** Other names of the same credentials. */
  accessToken?: string;
  endPoint?: string;
}

const bucketOf = (passes: Partial<BucketData>): Bucket => {
  // `accessToken` only steps in if `securityToken` is undefined. Both may be missing, unlike the
  // four values checked below.
  const { bucketName, accessKeyId, accessKeySecret, accessToken, securityToken = accessToken } = passes;
  const endpoint = passes.endpoint ?? passes.endPoint;
  if (!bucketName || !accessKeyId || !accessKeySecret || !endpoint) throw new Error(t('参数无效！'));
  return { bucketName, accessKeyId, accessKeySecret, securityToken, endpoint };
};

/** Uploads a file to an external storage. The task or the server has the credentials. */
abstract class BucketUploadTask extends UploadTask<BucketData> {
  constructor(place: TaskPlace, data: FileTaskData) {
    super(place, data, { needTargetFile: false });
  }

  protected async put(kind: StorageKind, bucket: Bucket, objectKey: string, source: SourceFile): Promise<UploadResult> {
    const { checkCanceled, onStart, onProgress, onError } = this.taskCallbackData();
    // The progress callback refers to `job` itself, so it may only run after `putObject` has
    // returned.
    const job = putObject(kind, bucket, objectKey, source.path, (done, total) => onProgress?.(done, total, job));
    onStart?.(job);
    await job.done.catch((error) => {
      onError?.(error);
      throw checkCanceled?.() ? new Error('canceled!') : error;
    });
    const { digest, extension, length } = source;
    // For the key `a/b/c.jpg` this is `c.jpg`. Without a slash, `lastIndexOf` gives -1 and the
    // whole key is the name.
    const name = objectKey.slice(objectKey.lastIndexOf('/') + 1);
    return { objectId: objectKey, id: digest, digest, extension, length, name, createTime: Date.now() };
  }
}

export class ObsUploadTask extends BucketUploadTask {
  protected doUpload(source: SourceFile) {
    return this.put('obs', bucketOf(this.extData), this.extData.objectKey, source);
  }
}

export class OssUploadTask extends BucketUploadTask {
  protected async doUpload(source: SourceFile) {
    const { objectKey, url } = this.extData;
    if (url) return this.put('oss', bucketOf(this.extData), `quarin${objectKey}`, source);
    const config = await getStorageConfig();
    if (config?.code !== 'success') {
      throw new Error(`${t('获取oss配置失败')}${config?.code ?? ''}: ${config?.message ?? ''}`);
    }
    // A successful reply without data becomes an empty object, which `bucketOf` rejects.
    return this.put('oss', bucketOf(config.data ?? {}), objectKey, source);
  }
}
