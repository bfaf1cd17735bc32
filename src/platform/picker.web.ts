import type { PickedFile, PickKind } from './internal/pickedFile';

export type { PickedFile, PickKind } from './internal/pickedFile';

const accepted: Record<PickKind, string> = { image: 'image/*', video: 'video/*', all: '' };

const fromFile = (file: File): PickedFile => ({
  name: file.name,
  length: file.size,
  file,
  url: URL.createObjectURL(file),
});

/** Opens the browser's file dialog, which answers once: with files, or that it was left. */
const openDialog = (settings: { accept: string; multiple?: boolean; capture?: string }): Promise<PickedFile[]> =>
  new Promise((resolve) => {
    const input = Object.assign(document.createElement('input'), settings, { type: 'file', hidden: true });
    const answer = () => {
      input.remove();
      resolve([...(input.files ?? [])].map(fromFile));
    };
    input.addEventListener('change', answer);
    input.addEventListener('cancel', answer);
    // Some browsers forget the dialog's answer when nothing holds the input.
    document.body.append(input);
    input.click();
  });

/** Lets the user choose files of the device; none when he leaves without a choice. */
export const pickFiles = (kind: PickKind, max: number): Promise<PickedFile[]> =>
  openDialog({ accept: accepted[kind], multiple: max > 1 });

/** Takes one photo or video with the system's camera; none when the user leaves it. A desktop offers files instead. */
export const capture = (kind: 'image' | 'video'): Promise<PickedFile[]> =>
  openDialog({ accept: accepted[kind], capture: 'environment' });
