/*
 * Gives web pages the client's own screens for choosing and viewing files, plus a few device and
 * network checks. The functions that choose files turn a screen's callback into a promise of
 * `Picked`, which `pickAction` wraps for the page. Those screens come from `bridgeSlots`, which
 * must be filled before a request arrives, while tenant settings and global hooks decide which of
 * them the user gets. Viewing goes the other way: the page names a file, and its address, the
 * connection and its kind decide which page or application shows it.
 */
import { Keyboard } from 'react-native';
import { BASE_CONFIG } from '#/core/env';
import { fileExtension, getMimeType } from '#/core/fileTypes';
import { t } from '#/core/i18n';
import { logError } from '#/core/log';
import { storage } from '#/core/session';
import { TenantCustomConfig } from '#/core/tenantConfig';
import { OfflineManager2 } from '#/offline/fileTasks';
import { isWebClient, platformName } from '#/platform/client';
import { openFile } from '#/platform/device/apps';
import { startFaceCollect } from '#/platform/device/faceCapture';
import { getPreviewUrl } from '#/services/documents/previewAddresses';
import { NetWorkUtil } from '#/transport/network';
import { reachesServer } from '#/transport/network/connection';
import { getBimFileImageUrl } from '#/transport/uploads';
import { Toast } from '#/widgets/overlay/Toast';
import { type Plugin, plain, silent } from '../action';
import { type Choice, chooseAction } from '../chooseAction';
import { fileFromPage, type GivenFile } from '../fromPage';
import { openPage } from '../openPage';
import type { PageView } from '../PageView';
import { Refusal, refuseUnfinished } from '../refusal';
import { bridgeSlots, type PageFile, type PhotoSettings } from '../slots';
import { type OnNext, type PickData, type Picked, pickAction } from './pickAnswer';
import { scanCode, scanWithPhoto } from './scan';

/**
 * Reads the slot at the time of the call, so a slot may be filled after this module loads. The
 * functions that choose files call this inside a promise executor, where a thrown refusal rejects
 * the promise instead of escaping it.
 */
const requireSlot = <Name extends keyof typeof bridgeSlots>(name: Name): NonNullable<(typeof bridgeSlots)[Name]> =>
  bridgeSlots[name] ?? refuseUnfinished();

const takePhoto = (data: PhotoSettings, view: PageView, onNext: OnNext): Promise<Picked> => {
  // Developers at a computer have no camera, so they choose a file.
  if (isWebClient() && BASE_CONFIG.ENABLE_CONSOLE === '1') return pickFrom('image', { maxLength: 1 }, view);
  const { watermark = false, needEdit = true, needSave = true, continuousShooting = false } = data;
  // The named values come after the spread, so that an explicit `undefined` from the page cannot
  // overwrite a default. A null does stay null.
  const settings = { ...data, watermark, needEdit, needSave, continuousShooting };
  // All three settings are needed. Continuous shooting with a watermark but without
  // `watermarkSetting` gives false, so the answer does not announce more photos.
  const goesOn = Boolean(continuousShooting && watermark && data.watermarkSetting);
  return new Promise((resolve) => {
    // A promise settles only once, but the camera may report several times. With three reports,
    // the first resolves the promise and the second and third go to `onNext`. The switch must come
    // after the first answer, or the promise would stay open.
    let answer: OnNext = resolve;
    requireSlot('takePhoto')(
      (files, ok) => {
        answer({ files, ok, goesOn });
        answer = onNext;
      },
      settings,
      view.navigation,
    );
  });
};

interface VideoWish {
  maxLength?: number;
  capture?: string;
}

/**
 * The page may send the limit as text, so '3' becomes 3 before it reaches the recorder.
 */
const recordVideo = ({ maxLength = 1, capture }: VideoWish, view: PageView): Promise<Picked> =>
  new Promise((resolve) =>
    requireSlot('recordVideo')(
      (files, ok) => resolve({ files, ok }),
      Number(maxLength),
      String(capture),
      view.navigation,
    ),
  );

/**
 * `capture` names the source that the picker shows, such as 'image', 'video', 'all' or 'gallery'.
 * The default of 9 also applies when a caller passes an undefined limit on, as `openAlbum` does if
 * the page sets no `maxCount`.
 */
const pickFrom = (capture: string, { maxLength = 9 }: { maxLength?: number }, view: PageView): Promise<Picked> =>
  new Promise((resolve) =>
    requireSlot('pickFiles')((files, ok) => resolve({ files, ok }), maxLength, capture, view.navigation),
  );

/** A tenant's settings can replace the system's photo picker by the client's own gallery. */
const albumOf = (capture?: string) => {
  // A source named by the page wins over the tenant's setting. An empty text counts as no source.
  if (capture) return capture;
  return TenantCustomConfig.galleryCustomConfig().reactNativeApiVersion?.enable ? 'gallery' : 'image';
};

interface AlbumData {
  title?: string;
  maxCount?: number;
  /** Photos that are already chosen. */
  defaultData?: GivenFile[];
}

const openWebAlbum = async ({ title, maxCount = 9, defaultData = [] }: AlbumData, view: PageView): Promise<Picked> => {
  // The album opens only after all given files are converted, and they keep their order. If one
  // conversion fails, the request fails and no album appears.
  const chosen = await Promise.all(defaultData.map(fileFromPage));
  return new Promise((resolve) =>
    // Leaving the album is a cancel, not a failure, even if photos were chosen before.
    requireSlot('openOwnAlbum')(
      (files, ok) => resolve({ files: ok ? files : [], ok }),
      maxCount,
      view.navigation,
      title,
      chosen,
    ),
  );
};

/**
 * The tenant's setting picks one of two albums. The 'appGallery' picker receives only the limit,
 * while the title and the photos already chosen reach only the other album.
 */
const openAlbum = (data: AlbumData, view: PageView): Promise<Picked> =>
  TenantCustomConfig.localPhotoCustomConfig().reactNativeVersion?.enable
    ? pickFrom('appGallery', { maxLength: data.maxCount }, view)
    : openWebAlbum(data, view);

interface Entry {
  title?: string;
}

interface PictureData {
  /** The entries of the sheet. Null leaves an entry out. */
  camera?: (Entry & PhotoSettings) | null;
  image?: Entry | null;
  localImage?: Entry | null;
  maxLength?: number;
}

const pictureChoices = (data: PictureData, view: PageView, onNext: OnNext): Choice<Picked>[] => {
  // A missing `camera` or `image` becomes an empty entry and is offered, while null skips the
  // default and hides it. `localImage` has no default, so it must be asked for. Without tenant
  // settings, an empty request therefore offers the camera and one album, and `{ camera: null,
  // localImage: {} }` offers the album and the local album.
  const { camera = {}, image = {}, localImage, maxLength = 1 } = data;
  const choices: Choice<Picked>[] = [];
  if (camera)
    choices.push({
      title: camera.title || t('拍照'),
      // The title belongs to the sheet, so it is cleared before the rest of the entry goes to the
      // camera as settings.
      run: () => takePhoto({ ...camera, title: undefined }, view, onNext),
    });
  if (image) {
    const { nativeVersion, reactNativeVersion } = TenantCustomConfig.galleryCustomConfig();
    const device = { title: t(image.title || '相册'), run: () => pickFrom(albumOf(), { maxLength }, view) };
    // The two galleries have opposite defaults: this one is offered unless the tenant turns it off
    // with false, the next one only if it is turned on. If both are on, the sheet shows both.
    if (nativeVersion?.enable !== false) choices.push(device);
    const title = t(reactNativeVersion?.title || '相册');
    if (reactNativeVersion?.enable) choices.push({ title, run: () => pickFrom('gallery', { maxLength }, view) });
  }
  if (localImage) {
    const { h5Version, reactNativeVersion } = TenantCustomConfig.localPhotoCustomConfig();
    const { title } = localImage;
    // `maxLength` is already 1 if the page leaves it out, so the 9 applies only to a limit such as
    // 0 or null.
    const own = { title: title || t('本地相册'), run: () => openWebAlbum({ title, maxCount: maxLength || 9 }, view) };
    if (h5Version?.enable !== false) choices.push(own);
    const appTitle = title || reactNativeVersion?.title || t('APP相册');
    if (reactNativeVersion?.enable) {
      choices.push({ title: appTitle, run: () => pickFrom('localGallery', { maxLength }, view) });
    }
  }
  return choices;
};

type ChooseHook = (answer: (files: PageFile[], ok: boolean) => void, files: PageFile[], ...more: unknown[]) => void;

/** A program that embeds the client can install these hooks to choose files in its own way. */
const hooks = globalThis as { customChooseFiles?: ChooseHook; customChooseVideo?: ChooseHook };

/**
 * The hook gets the answer function, an empty list of files and then the caller's extra arguments.
 * Only its first answer counts, because it resolves a promise.
 */
const chooseByHook = (hook: ChooseHook, ...more: unknown[]): Promise<Picked> => {
  Keyboard.dismiss();
  return new Promise((resolve) => hook((files, ok) => resolve({ files, ok }), [], ...more));
};

const selectPicture = async (data: PictureData, view: PageView, onNext: OnNext): Promise<Picked | undefined> => {
  const { customChooseFiles } = hooks;
  // A hook replaces the whole sheet, including the camera, so `onNext` is never used on this path.
  if (customChooseFiles) return chooseByHook(customChooseFiles, data.maxLength ?? 1, false);
  return chooseAction(pictureChoices(data, view, onNext));
};

interface VideoData {
  camera?: Entry | null;
  video?: Entry | null;
  maxLength?: number;
  needUpload?: boolean;
}

const chooseVideo = async (data: VideoData, view: PageView): Promise<Picked | undefined> => {
  const { camera = {}, video = {}, maxLength = 1, needUpload } = data;
  const { customChooseVideo } = hooks;
  if (customChooseVideo) return chooseByHook(customChooseVideo, { camera, video, maxLength, needUpload }, false);
  const choices: Choice<Picked>[] = [];
  if (camera) choices.push({ title: camera.title || t('拍摄'), run: () => recordVideo({}, view) });
  if (video) choices.push({ title: t(video.title || '相册'), run: () => pickFrom('video', { maxLength }, view) });
  // A single remaining choice starts at once. For example, `{ camera: null }` goes straight to the
  // video picker.
  return choices.length === 1 ? choices[0]?.run() : chooseAction(choices);
};

interface FilesData {
  files?: PageFile[];
  index?: number;
}

const bigImage = ({ files = [], index = 0 }: FilesData): void => {
  const media = files.map(({ url, objectId, name }) => ({ photo: url, url, objectId, name }));
  if (media.length) storage.pushNext(null, 'BigImageViewPage', { media, index });
  else Toast.info(t('参数为空'));
};

type Kind = 'image' | 'video' | 'other';

/**
 * Other image formats, such as gif, are not listed and so count as 'other', which opens them like
 * documents.
 */
const pictures = ['jpg', 'jpeg', 'png'];

/** Shows a stored file by its current address. */
const showStored = async (file: PageFile, type: Kind, view: PageView): Promise<void> => {
  const { objectId, filename } = file;
  const isPaper = type === 'other';
  // A failed request is logged and leaves no address, so it ends in the same notice as an empty
  // reply.
  const url = await getPreviewUrl(file, true, !isPaper).catch((error: unknown) => logError('previewFile', error));
  if (!url) Toast.info(isPaper ? t('加载文件失败') : t('获取图片失败'));
  else if (isPaper) openPage(view, 'PreviewPage', { previewUrl: url, filename });
  else if (type === 'image') requireSlot('showMedia')([{ url, type }], 0);
  else requireSlot('showMedia')([{ objectId, videoUrl: url, type }], 0);
};

/** In offline mode, the project's files are on the device. */
const showOffline = async ({ objectId, filename }: PageFile, type: string, view: PageView): Promise<void> => {
  const url = await getBimFileImageUrl(String(objectId));
  if (!url) Toast.info(t('获取图片失败'));
  else if (type !== 'other') requireSlot('showMedia')([{ url, videoUrl: url, type }], 0);
  else if (platformName !== 'android') {
    // The preview page needs a web address, so the local one is converted first. On Android,
    // another application opens the file instead.
    openPage(view, 'PreviewPage', { previewUrl: await OfflineManager2.localUrlToWebUrl(url), filename });
  } else {
    await openFile(url, getMimeType(filename), filename).catch((error: unknown) => {
      logError('openFile', error);
      Toast.info(t('打开失败，系统中没有可以打开此类型文件的应用'), 2);
    });
  }
};

const kindOf = ({ filename, cantainerId }: PageFile): Kind => {
  const extension = fileExtension(filename);
  if (cantainerId) return 'other';
  return pictures.includes(extension) ? 'image' : extension === 'mp4' ? 'video' : 'other';
};

const previewFile = async ({ files: [given = {}] = [] }: FilesData, view: PageView): Promise<void> => {
  // The kind is read from the extension of `filename`, so a file that has only a `name` gets it
  // here, before `kindOf` runs.
  const file: PageFile = { ...given, filename: given.filename || given.name };
  const { url, objectId, name, containerId, filename } = file;
  const kind = kindOf(file);
  if (!url && !objectId) return Toast.info(t('参数不合法'));
  // The order of these checks matters. An address from the page is used as it is, even offline and
  // for pictures. Only a file known by its `objectId` alone goes on to the connection check, and
  // then to a page chosen by its kind.
  if (url) return openPage(view, 'PreviewPage', { previewUrl: url, filename });
  if (!reachesServer()) return showOffline(file, kind, view);
  // With `vistrel` enabled, documents skip the document page and are shown by `showStored` like
  // pictures and videos.
  if (kind === 'other' && !TenantCustomConfig.commonCustomConfig().vistrel?.enable) {
    const fileOptions = { containerId, fileId: objectId, name, size: 0 };
    return openPage(view, 'DocFilePreviewPage', { fileOptions, moduleCode: 'Tellan_Document_For_Mobile', file });
  }
  return showStored(file, kind, view);
};

const videoPlay = async ({ files = [] }: FilesData, view: PageView): Promise<void> => {
  const { url, objectId, name } = files[0] ?? {};
  // Both values are required whatever the connection, although offline playback uses only
  // `objectId`. An empty list of files ends here too.
  if (!url || !objectId) return Toast.info(t('参数不合法'));
  if (!reachesServer()) return showOffline({ objectId }, 'video', view);
  storage.pushNext(null, 'VideoPlayPage', { objectId, name, isEdit: false, videoUrl: { uri: url } });
};

const ping = async ({ host }: { host?: string }) => {
  const result = await NetWorkUtil.ping(host);
  // A failed ping arrives as a normal result with `bOk` unset, so it is turned into a refusal for
  // the page to see it as a failure.
  if (!result.bOk) throw new Refusal(result.info, []);
  return result;
};

/**
 * An error in the check itself is logged in detail, while the page gets one general text.
 */
const isReachable = () =>
  NetWorkUtil.isNetWorkConnected(undefined, true).catch((error: unknown) => {
    logError('isNetworkConnected', error);
    throw new Refusal(t('暂无网络，请稍后重试'), false);
  });

/**
 * Takes or picks photos, videos and files for the page. They are uploaded first, unless the page wants them as they
 * are.
 */
export const media: Plugin = {
  selectPicture: pickAction<PictureData>(selectPicture),
  takePhoto: pickAction<PhotoSettings>(takePhoto),
  videorecord: pickAction<VideoWish>(recordVideo),
  pickImage: pickAction<PickData>((data, view) => pickFrom(albumOf(data.capture), data, view)),
  pickGallery: pickAction<PickData>((data, view) => pickFrom(data.capture ?? 'gallery', data, view)),
  pickAppGallery: pickAction<PickData>((data, view) => pickFrom(data.capture ?? 'appGallery', data, view)),
  pickFile: pickAction<PickData>(({ maxLength = 1 }, view) => pickFrom('all', { maxLength }, view)),
  chooseVideo: pickAction<VideoData>(chooseVideo),
  openLocalPhotoAlbumPage: pickAction<AlbumData>(openAlbum),
  bigImage: silent<FilesData>(bigImage),
  previewFile: silent<FilesData>(previewFile),
  videoPlay: silent<FilesData>(videoPlay),
  scanQRCode: plain(scanCode),
  photoAndScanQRCode: plain(scanWithPhoto),
  ping: plain<{ host?: string }>(ping),
  isNetworkConnected: plain(isReachable),
  addNetworkStateChange: silent((data, view) => view.addNetworkStateChange(data)),
  removeNetworkChange: silent((_data, view) => view.removeNetworkChange()),
  faceCollect: plain<{ config?: object }>(({ config = {} }) => startFaceCollect(config)),
};
