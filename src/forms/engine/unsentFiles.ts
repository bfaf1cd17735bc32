import { t } from '#/core/i18n';
import { isToSend, isUnderWay, isVideo, type MediaFile, senders, uploadProblem } from '#/media/files/mediaFile';
import { Toast } from '#/widgets/overlay/Toast';
import type { Values } from './field';

const isUnsent = (entry: unknown): entry is MediaFile => {
  const file = Object(entry) as MediaFile;
  return Boolean(file.randomKey) && isToSend(file);
};

/** Files stand in a list, or in several lists beside each other. */
export const listsIn = (value: unknown): [name: string, list: unknown[]][] =>
  Array.isArray(value)
    ? [['', value]]
    : Object.entries(Object(value)).flatMap(([name, part]) => (Array.isArray(part) ? [[name, part]] : []));

/** The files of a field that are not on the server. */
export const unsentIn = (value: unknown): MediaFile[] => listsIn(value).flatMap(([, list]) => list.filter(isUnsent));

export const withoutUnsent = (value: unknown): unknown => {
  const kept = listsIn(value).map(([name, list]) => [name, list.filter((entry) => !isUnsent(entry))] as const);
  return Array.isArray(value) ? kept[0]?.[1] : { ...(value as Values), ...Object.fromEntries(kept) };
};

/** Why the files of a field hold up its form: a failed one counts before those that are still on their way. */
export const problemOf = (unsent: readonly MediaFile[]): string | undefined => {
  const failed = unsent.filter((file) => !isUnderWay(file)).map((file) => ({ ...file, error: t('上传失败') }));
  const files = failed.length ? failed : unsent;
  return uploadProblem(
    files.filter(({ name }) => !isVideo(name)),
    files.filter(({ name }) => isVideo(name)),
  );
};

/** What has failed may only have lacked a network: whoever submits the form has it tried once more. */
export const sendFailedAgain = (fields: readonly { value?: unknown }[]): void => {
  const hasFailed = fields.some(({ value }) => unsentIn(value).some(({ error }) => error));
  if (hasFailed) for (const { sendFailed } of [...senders]) sendFailed();
};

const pause = () => new Promise((resolve) => setTimeout(resolve, 100));

/** Photos go out while the user still fills in the form. Whoever is faster than they are waits, so that none goes twice. */
export const waitForUploads = async (fields: readonly { value?: unknown }[]): Promise<void> => {
  const waiting = () => fields.flatMap(({ value }) => unsentIn(value).filter(isUnderWay));
  const reason = problemOf(waiting());
  if (!reason) return;
  Toast.loading(reason, 0, undefined, true);
  while (waiting().length) await pause();
  Toast.hide();
};
