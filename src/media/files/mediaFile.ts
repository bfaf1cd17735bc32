import { t } from '#/core/i18n';
import type { UploadSourceFile } from '#/transport/uploads';

/**
 * A photo, video or file in the list of a form. With an `objectId` it is stored on the server. Without one it still has
 * to be uploaded, and `error` is set if that has failed.
 */
export interface MediaFile extends Partial<UploadSourceFile> {
  /** Address of a small local picture. */
  thumbUrl?: string;
  index?: number;
  error?: string;
}

/** A chosen or taken file. It always has a name, a length and a key for its upload. */
export type ChosenFile = MediaFile & Pick<UploadSourceFile, 'name' | 'length'> & { randomKey: string };

export const sameFile = (a: MediaFile, b: MediaFile): boolean =>
  a === b || (a.objectId ? a.objectId === b.objectId : Boolean(a.randomKey) && a.randomKey === b.randomKey);

export const needsUpload = (file: MediaFile): file is ChosenFile => !file.objectId && Boolean(file.path || file.file);

interface Sender {
  /** True if this field will upload the file. */
  willUpload: (file: MediaFile) => boolean;
  /** Retries all failed uploads. */
  sendFailed: () => void;
}

/** All open fields that upload their files themselves. */
export const senders = new Set<Sender>();

/** True while a file is being uploaded or waits for its turn. */
export const isUploading = (file: MediaFile): boolean => [...senders].some(({ willUpload }) => willUpload(file));

/** Why the form cannot be submitted yet, or undefined if it can. */
export const uploadProblem = (photos: readonly MediaFile[], videos: readonly MediaFile[] = []): string | undefined => {
  const photo = photos.find((file) => !file.objectId);
  if (photo) return photo.error ? t('存在上传失败的照片，请删除后重新上传!') : t('照片上传中，请稍等！');
  const video = videos.find((file) => !file.objectId);
  if (video) return video.error ? t('存在上传失败的视频，请删除后重新上传!') : t('视频上传中，请稍等！');
};

/** Recognises a video by its name or extension, in any letter case. */
export const isVideo = (name: string | undefined): boolean =>
  /(^|\.)(mp4|mov|m4v|3gp|webm|avi|wmv|flv|mpeg)$/i.test(name ?? '');
