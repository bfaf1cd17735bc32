import { t } from '#/core/i18n';
import type { Id } from '#/core/ids';
import { storage } from '#/core/session';
import { getModuleAuthTargets } from '#/services/account/api';
import { addAlbumPhotos } from '#/services/documents/storedFiles';
import { requireList } from '#/transport/request';
import { uploadFilesOffline } from '../../../uploadFilesOffline';
import { fullFileName, type SourceFile, type UploadResult, UploadTask } from './UploadTask';

/** Uploads a file to the object storage, like the files of forms. */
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
const UPLOAD = 'CloudGalleryUpload';

/**
 * The device forgets the rights of a project when its user leaves it, so only the server knows whether the right is
 * missing.
 */
const mayAdd = async (projectId: Id): Promise<boolean> => {
  if (storage.loadAuthorityWithDefault(gallery, [], projectId).contains(UPLOAD)) return true;
  const reply = await getModuleAuthTargets(projectId, gallery);
  return requireList(reply).some(
    ({ authTargetCode, actionRights }) => authTargetCode === gallery && actionRights?.includes(UPLOAD),
  );
};

/** Uploads a photo to the object storage, and adds it to the project's album. */
export class AppGalleryUploadTask extends PfoUploadTask {
  protected async complete(result: UploadResult): Promise<UploadResult> {
    const { projectId } = this.place;
    if (!result.objectId || !(await mayAdd(projectId))) return result;
    const photo = { ...result, createTime: Number(result.fileTime) || Date.now() };
    const reply = await addAlbumPhotos(projectId, [photo], `album-${result.objectId}`);
    if (!reply) throw new Error(t('上传失败'));
    const [cloudId] = reply.data ?? [];
    return cloudId ? { ...result, cloudId } : result;
  }
}
