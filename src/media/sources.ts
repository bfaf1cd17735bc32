import { t } from '#/core/i18n';
import { logError } from '#/core/log';
import type { PageName } from '#/core/pages';
import { storage } from '#/core/session';
import { TenantCustomConfig } from '#/core/tenantConfig';
import { isWebClient } from '#/platform/client';
import { request } from '#/platform/device/permissions';
import { emit } from '#/platform/events';
import { mediaAddress } from '#/platform/media/mediaAddress';
import { mayReadPhotos } from '#/platform/media/photoLibrary';
import {
  interruptedChoice,
  type PickedFile,
  type PickKind,
  pickFiles,
  capture as takeWithSystem,
} from '#/platform/media/picker';
import { stat } from '#/platform/storage/files';
import { ActionModal } from '#/widgets/dialogs/ActionModal';
import { Toast } from '#/widgets/overlay/Toast';
import { pickInAlbum } from './albumPage';
import { askToDiscard } from './askToDiscard';
import { openCamera, type Shot } from './cameraPage';
import { saveToCameraRoll } from './localPhotoSettings';

export type Capture =
  | 'camera'
  | 'waterCamera'
  | 'image'
  | 'video'
  | 'all'
  | 'videorecord'
  | 'camcorder'
  | 'gallery'
  | 'appGallery'
  | 'lost';

export interface SourceRequest {
  /** Maximum number of files. */
  max: number;
  /** "waterCamera": path of the photo that was taken. */
  filePath?: string | null;
  /** "waterCamera": false skips the editor. */
  needEdit?: boolean;
  /** Photos: false does not save them to the device's album, whatever the settings say. */
  needSave?: boolean;
  /** "camera": how many photos the user may take in a row. The default is one. */
  shots?: number;
  /** "camera": opens the page that puts the date on the photo. */
  stamp?: boolean;
}

type NewFile = PickedFile & { thumbnailPath?: string };

const mayRead = async (): Promise<boolean> => {
  try {
    const reason = { title: t('应用权限申请'), message: t('应用需要访问您的本地存储 ') };
    if (await request('storage', reason)) return true;
    Toast.info(t('无法访问您的本地存储，您允许后才可以使用本功能。'));
  } catch (error) {
    logError('storage permission', error);
    Toast.info(t('无法访问您的本地存储，。'));
  }
  return false;
};

/** A dialog instead of a toast, because the upload of the other files would cover a toast. */
const showLeftOut = (reason: string) => ActionModal.alertTip(reason, undefined, { text: t('知道了') });

const fromDevice =
  (kind: PickKind) =>
  async ({ max }: SourceRequest): Promise<NewFile[]> =>
    (await mayRead()) ? pickFiles(kind, max, showLeftOut) : [];

export const fileOfShot = async ({ path, thumbnailPath }: Shot): Promise<NewFile> => {
  const { name, size } = await stat(path);
  return { name, length: size, path: path.replace(/^file:\/\//, ''), url: await mediaAddress(path), thumbnailPath };
};

const withWatermark = (file: NewFile): Promise<NewFile[]> =>
  new Promise((resolve, reject) => {
    const callback = ({ path, name }: { path: string; name: string }) =>
      fileOfShot({ path }).then((result) => resolve([{ ...result, name }]), reject);
    storage.pushNext(null, 'WaterMarkPage', { file, callback, cancelCallback: () => resolve([]) });
    if (!Object.hasOwn(storage.screens, 'WaterMarkPage')) resolve([]);
  });

const takePhoto = async ({ stamp, shots, needSave = true }: SourceRequest): Promise<NewFile[]> => {
  const photos = await takeWithSystem('image', shots, showLeftOut);
  // The system's camera does not save photos that it takes for another app. In browsers, the user chose an existing
  // photo.
  if (needSave) for (const { url } of photos) void saveToCameraRoll(url, !isWebClient());
  if (!stamp) return photos;
  const results: NewFile[] = [];
  for (const photo of photos) results.push(...(await withWatermark(photo)));
  return results;
};

const drawOn = async (filePath: string) => {
  const { toEditPhotoV1 } = await import('#/widgets/media/editPhoto');
  return toEditPhotoV1({ filePath, askToLeave: askToDiscard });
};

const editPhoto = async ({ filePath, needEdit = true, needSave = true }: SourceRequest): Promise<NewFile[]> => {
  if (!filePath) return [];
  const path = needEdit ? await drawOn(filePath) : filePath;
  if (!path) return [];
  emit('cameraFinish');
  storage.reloadLastGalleryUrl?.(path);
  const photo = await fileOfShot({ path });
  // The older camera saves its photos unless the settings forbid it.
  const { useVisionCamera } = TenantCustomConfig.commonCustomConfig().cameraConfig;
  if (needSave) void saveToCameraRoll(photo.url, !useVisionCamera);
  return [photo];
};

const recordVideo = () =>
  new Promise<NewFile[]>((resolve, reject) => {
    openCamera('ONLY_VIDEO', {}, (shot) => {
      if (shot) fileOfShot(shot).then((video) => resolve([video]), reject);
      else resolve([]);
    });
  });

const pickImages = fromDevice('image');

const fromAlbum = async (page: PageName, { max }: SourceRequest): Promise<NewFile[]> => {
  const files = await pickInAlbum(page, max);
  return Promise.all(files.map(async ({ path, md5, name }) => ({ ...(await fileOfShot({ path })), md5, name })));
};

/** Browsers, and users who deny access to their photos, use the system's album. */
const pickInGallery = async (request: SourceRequest): Promise<NewFile[]> =>
  (await mayReadPhotos()) ? fromAlbum('QRNGalleryListPage', request) : pickImages(request);

/** The function for each source of files. It returns an empty list if the user leaves. */
export const sources: Record<Capture, (request: SourceRequest) => Promise<NewFile[]>> = {
  image: pickImages,
  video: fromDevice('video'),
  all: fromDevice('all'),
  camera: takePhoto,
  waterCamera: editPhoto,
  videorecord: recordVideo,
  camcorder: () => takeWithSystem('video'),
  lost: interruptedChoice,
  gallery: pickInGallery,
  appGallery: (request) => fromAlbum('QRNAppGalleryListPage', request),
};
