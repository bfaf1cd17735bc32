import { t } from '#/core/i18n';
import { storage } from '#/core/session';
import { addAlbumPhotos } from '#/services/documents/storedFiles';
import { uploadFilesOffline } from '../../../uploadFilesOffline';
import { fullFileName, type SourceFile, type UploadResult, UploadTask } from './UploadTask';

/** Into the object storage, where the files of forms lie. */
export class PfoUploadTask extends UploadTask {
  protected async doUpload({ path, name, extension, digest, length, extData }: SourceFile) {
    const [stored] = await uploadFilesOffline([
      {
        path,
        length,
        name: fullFileName(name, extension),
        md5: digest,
        randomKey: this.state.id,
        preObjectId: extData.preObjectId,
        taskCallback: this.taskCallbackData,
      },
    ]);
    return stored;
  }
}

const gallery = 'STD_Field_Tellan_Gallery_For_Mobile';

/** Into the object storage, and from there into the project's album. */
export class AppGalleryUploadTask extends PfoUploadTask {
  protected async complete(result: UploadResult): Promise<UploadResult> {
    const { projectId } = this.place;
    const mayAdd = storage.loadAuthorityWithDefault(gallery, [], projectId).contains('CloudGalleryUpload');
    if (!mayAdd || !result.objectId) return result;
    const photo = { ...result, createTime: Number(result.fileTime) || Date.now() };
    const reply = await addAlbumPhotos(projectId, [photo], `album-${result.objectId}`);
    if (!reply) throw new Error(t('上传失败'));
    const [cloudId] = reply.data ?? [];
    return cloudId ? { ...result, cloudId } : result;
  }
}
