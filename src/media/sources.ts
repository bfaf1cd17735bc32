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
  lostChoice,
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
  /** Most files that may be chosen. */
  max: number;
  /** "waterCamera": the photo that was taken. */
  filePath?: string | null;
  /** "waterCamera": false takes the photo as it is. */
  needEdit?: boolean;
  /** Photos: false keeps them out of the device's album, whatever the settings say. */
  needSave?: boolean;
  /** "camera": how many photos the user may take in a row; one unless told otherwise. */
  shots?: number;
  /** "camera": the page on which the photo is stamped with the date follows. */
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

/** Stays until it is read: the upload of the others would cover a passing notice. */
const tellLeftOut = (reason: string) => ActionModal.alertTip(reason, undefined, { text: t('知道了') });

const fromDevice =
  (kind: PickKind) =>
  async ({ max }: SourceRequest): Promise<NewFile[]> =>
    (await mayRead()) ? pickFiles(kind, max, tellLeftOut) : [];

export const ownFile = async ({ path, thumbnailPath }: Shot): Promise<NewFile> => {
  const { name, size } = await stat(path);
  return { name, length: size, path: path.replace(/^file:\/\//, ''), url: await mediaAddress(path), thumbnailPath };
};

const stamped = (file: NewFile): Promise<NewFile[]> =>
  new Promise((resolve, reject) => {
    const callback = ({ path, name }: { path: string; name: string }) =>
      ownFile({ path }).then((result) => resolve([{ ...result, name }]), reject);
    storage.pushNext(null, 'WaterMarkPage', { file, callback, cancelCallback: () => resolve([]) });
    if (!Object.hasOwn(storage.screens, 'WaterMarkPage')) resolve([]);
  });

const takePhoto = async ({ stamp, shots, needSave = true }: SourceRequest): Promise<NewFile[]> => {
  const photos = await takeWithSystem('image', shots, tellLeftOut);
  const [photo] = photos;
  // The system's camera keeps no photo that it takes for another app. In a browser the user chose it from his own.
  if (needSave) for (const { url } of photos) void saveToCameraRoll(url, !isWebClient());
  return photo && stamp ? stamped(photo) : photos;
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
  const photo = await ownFile({ path });
  // The older camera keeps its photos unless the settings forbid it.
  const { useVisionCamera } = TenantCustomConfig.commonCustomConfig().cameraConfig;
  if (needSave) void saveToCameraRoll(photo.url, !useVisionCamera);
  return [photo];
};

const recordVideo = () =>
  new Promise<NewFile[]>((resolve, reject) => {
    openCamera('ONLY_VIDEO', {}, (shot) => {
      if (shot) ownFile(shot).then((video) => resolve([video]), reject);
      else resolve([]);
    });
  });

const pickImages = fromDevice('image');

const fromAlbum = async (page: PageName, { max }: SourceRequest): Promise<NewFile[]> => {
  const files = await pickInAlbum(page, max);
  return Promise.all(files.map(async ({ path, md5, name }) => ({ ...(await ownFile({ path })), md5, name })));
};

/** Browsers, and users who keep their photos to themselves, choose in the system's album. */
const pickInGallery = async (request: SourceRequest): Promise<NewFile[]> =>
  (await mayReadPhotos()) ? fromAlbum('QRNGalleryListPage', request) : pickImages(request);

/** Where files come from. A source gives nothing when the user leaves it. */
export const sources: Record<Capture, (request: SourceRequest) => Promise<NewFile[]>> = {
  image: pickImages,
  video: fromDevice('video'),
  all: fromDevice('all'),
  camera: takePhoto,
  waterCamera: editPhoto,
  videorecord: recordVideo,
  camcorder: () => takeWithSystem('video'),
  lost: lostChoice,
  gallery: pickInGallery,
  appGallery: (request) => fromAlbum('QRNAppGalleryListPage', request),
};
