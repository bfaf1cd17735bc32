import { t } from '#/core/i18n';
import { isUploading, isVideo, type MediaFile, needsUpload, senders, uploadProblem } from '#/media/files/mediaFile';
import { Toast } from '#/widgets/overlay/Toast';
import type { Values } from './field';

const isUnsent = (entry: unknown): entry is MediaFile => {
  const file = Object(entry) as MediaFile;
  return Boolean(file.randomKey) && needsUpload(file);
};

/** A field's value is a list of files, or an object with several lists. */
export const listsIn = (value: unknown): [name: string, list: unknown[]][] =>
  Array.isArray(value)
    ? [['', value]]
    : Object.entries(Object(value)).flatMap(([name, part]) => (Array.isArray(part) ? [[name, part]] : []));

/** The files of a field that are not on the server yet. */
export const unsentFilesIn = (value: unknown): MediaFile[] =>
  listsIn(value).flatMap(([, list]) => list.filter(isUnsent));

export const withoutUnsent = (value: unknown): unknown => {
  const kept = listsIn(value).map(([name, list]) => [name, list.filter((entry) => !isUnsent(entry))] as const);
  return Array.isArray(value) ? kept[0]?.[1] : { ...(value as Values), ...Object.fromEntries(kept) };
};

/** Returns why a field's files prevent the submit. Failed files are reported before those still being uploaded. */
export const problemOf = (unsent: readonly MediaFile[]): string | undefined => {
  const failed = unsent.filter((file) => !isUploading(file)).map((file) => ({ ...file, error: t('上传失败') }));
  const files = failed.length ? failed : unsent;
  return uploadProblem(
    files.filter(({ name }) => !isVideo(name)),
    files.filter(({ name }) => isVideo(name)),
  );
};

/** Retries failed uploads on submit, because they may have failed only for lack of a network. */
export const retryFailedUploads = (fields: readonly { value?: unknown }[]): void => {
  const hasFailed = fields.some(({ value }) => unsentFilesIn(value).some(({ error }) => error));
  if (hasFailed) for (const { sendFailed } of [...senders]) sendFailed();
};

const pause = () => new Promise((resolve) => setTimeout(resolve, 100));

/** Photos are uploaded while the user fills in the form. Wait for them here, so that no photo is sent twice. */
export const waitForUploads = async (fields: readonly { value?: unknown }[]): Promise<void> => {
  const waiting = () => fields.flatMap(({ value }) => unsentFilesIn(value).filter(isUploading));
  const reason = problemOf(waiting());
  if (!reason) return;
  Toast.loading(reason, 0, undefined, true);
  while (waiting().length) await pause();
  Toast.hide();
};
