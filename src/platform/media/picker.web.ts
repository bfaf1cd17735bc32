import { t } from '#/core/i18n';
import { emptyFile, type OnLeftOut, type PickedFile, type PickKind, usable } from '../internal/media/pickedFile';

export type { PickedFile, PickKind } from '../internal/media/pickedFile';

const accepted: Record<PickKind, string> = { image: 'image/*', video: 'video/*', all: '' };

/** Tests whether the browser can display the file. Its name does not show that. */
const isShown = (file: File): Promise<boolean> =>
  new Promise((resolve) => {
    const src = URL.createObjectURL(file);
    const answer = (shown: boolean) => () => {
      URL.revokeObjectURL(src);
      resolve(shown);
    };
    Object.assign(new Image(), { onload: answer(true), onerror: answer(false), src });
  });

/** The dialog does not enforce the accepted types. Files of a type unknown to the browser have an empty `type`. */
const problemOf =
  (kind: PickKind) =>
  async (file: File): Promise<string | undefined> => {
    const { name, size, type } = file;
    if (size === 0) return emptyFile(name);
    if (kind === 'all') return undefined;
    if (type && !type.startsWith(`${kind}/`)) {
      return kind === 'image' ? t('“{{name}}”不是图片', { name }) : t('“{{name}}”不是视频', { name });
    }
    return kind === 'video' || (await isShown(file)) ? undefined : t('图片“{{name}}”无法读取', { name });
  };

const fromFile = (file: File): PickedFile => ({
  name: file.name,
  length: file.size,
  file,
  url: URL.createObjectURL(file),
});

/** Opens the browser's file dialog. Returns no files if the user cancels. */
const openDialog = (settings: { accept: string; multiple?: boolean; capture?: string }): Promise<File[]> =>
  new Promise((resolve) => {
    const input = Object.assign(document.createElement('input'), settings, { type: 'file', hidden: true });
    const answer = () => {
      input.remove();
      resolve([...(input.files ?? [])]);
    };
    input.addEventListener('change', answer);
    input.addEventListener('cancel', answer);
    // Some browsers lose the dialog's result if the input is not in the document.
    document.body.append(input);
    input.click();
  });

/** Lets the user choose files of the device. Returns none if the user cancels. */
export const pickFiles = async (kind: PickKind, max: number, onLeftOut?: OnLeftOut): Promise<PickedFile[]> => {
  const files = await openDialog({ accept: accepted[kind], multiple: max > 1 });
  return (await usable(files, problemOf(kind), onLeftOut)).map(fromFile);
};

/** Takes photos or videos with the system's camera. Desktop browsers show the file dialog instead. */
export const capture = async (kind: 'image' | 'video', max = 1, onLeftOut?: OnLeftOut): Promise<PickedFile[]> => {
  const files = await openDialog({ accept: accepted[kind], capture: 'environment', multiple: max > 1 });
  return (await usable(files, problemOf(kind), onLeftOut)).map(fromFile);
};

/** In a browser, the page keeps running while a dialog is open. */
export const interruptedChoice = async (): Promise<PickedFile[]> => [];
