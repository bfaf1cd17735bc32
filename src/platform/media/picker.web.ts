import { t } from '#/core/i18n';
import { emptyFile, type OnLeftOut, type PickedFile, type PickKind, usable } from '../internal/media/pickedFile';

export type { PickedFile, PickKind } from '../internal/media/pickedFile';

const accepted: Record<PickKind, string> = { image: 'image/*', video: 'video/*', all: '' };

/** Whether anything would show: the name of a file does not tell what is in it, nor whether browsers know that. */
const isShown = (file: File): Promise<boolean> =>
  new Promise((resolve) => {
    const src = URL.createObjectURL(file);
    const answer = (shown: boolean) => () => {
      URL.revokeObjectURL(src);
      resolve(shown);
    };
    Object.assign(new Image(), { onload: answer(true), onerror: answer(false), src });
  });

/** The dialog lets the user choose whatever he likes. Files that a browser does not know have no type. */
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

/** Opens the browser's file dialog, which answers once: with files, or that it was left. */
const openDialog = (settings: { accept: string; multiple?: boolean; capture?: string }): Promise<File[]> =>
  new Promise((resolve) => {
    const input = Object.assign(document.createElement('input'), settings, { type: 'file', hidden: true });
    const answer = () => {
      input.remove();
      resolve([...(input.files ?? [])]);
    };
    input.addEventListener('change', answer);
    input.addEventListener('cancel', answer);
    // Some browsers forget the dialog's answer when nothing holds the input.
    document.body.append(input);
    input.click();
  });

/** Lets the user choose files of the device; none when he leaves without a choice. */
export const pickFiles = async (kind: PickKind, max: number, onLeftOut?: OnLeftOut): Promise<PickedFile[]> => {
  const files = await openDialog({ accept: accepted[kind], multiple: max > 1 });
  return (await usable(files, problemOf(kind), onLeftOut)).map(fromFile);
};

/** Takes photos or videos with the system's camera; none when the user leaves it. A desktop offers files instead. */
export const capture = async (kind: 'image' | 'video', max = 1, onLeftOut?: OnLeftOut): Promise<PickedFile[]> => {
  const files = await openDialog({ accept: accepted[kind], capture: 'environment', multiple: max > 1 });
  return (await usable(files, problemOf(kind), onLeftOut)).map(fromFile);
};

/** A browser's page lives on while its dialogs are open. */
export const lostChoice = async (): Promise<PickedFile[]> => [];
