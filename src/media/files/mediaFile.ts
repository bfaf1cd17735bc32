import { t } from '#/core/i18n';
import type { UploadSourceFile } from '#/transport/uploads';

/**
 * A photo, video or file in the list of a form. With an `objectId` it is stored on the server; without one it is still
 * to be sent, and `error` says that this has failed.
 */
export interface MediaFile extends Partial<UploadSourceFile> {
  /** A small local picture. */
  thumbUrl?: string;
  index?: number;
  error?: string;
}

/** A picked or taken file, which always has a name, a length and a key for its upload. */
export type ChosenFile = MediaFile & Pick<UploadSourceFile, 'name' | 'length'> & { randomKey: string };

export const sameFile = (a: MediaFile, b: MediaFile): boolean =>
  a === b || (a.objectId ? a.objectId === b.objectId : Boolean(a.randomKey) && a.randomKey === b.randomKey);

export const isToSend = (file: MediaFile): file is ChosenFile => !file.objectId && Boolean(file.path || file.file);

interface Sender {
  /** Tells whether it will send a file. */
  sends: (file: MediaFile) => boolean;
  /** Tries once more what has failed. */
  sendFailed: () => void;
}

/** The fields on all pages that send their files themselves. */
export const senders = new Set<Sender>();

/** On its way to the server, or waiting for its turn. */
export const isUnderWay = (file: MediaFile): boolean => [...senders].some(({ sends }) => sends(file));

/** Why a form cannot be submitted yet, or nothing. */
export const uploadProblem = (photos: readonly MediaFile[], videos: readonly MediaFile[] = []): string | undefined => {
  const photo = photos.find((file) => !file.objectId);
  if (photo) return photo.error ? t('存在上传失败的照片，请删除后重新上传!') : t('照片上传中，请稍等！');
  const video = videos.find((file) => !file.objectId);
  if (video) return video.error ? t('存在上传失败的视频，请删除后重新上传!') : t('视频上传中，请稍等！');
};

/** Tells a video by its name or ending, in any letter case. */
export const isVideo = (name: string | undefined): boolean =>
  /(^|\.)(mp4|mov|m4v|3gp|webm|avi|wmv|flv|mpeg)$/i.test(name ?? '');
