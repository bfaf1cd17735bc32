import { t } from '#/core/i18n';
import { Unavailable } from '../../unavailable';

export type PickKind = 'image' | 'video' | 'all';

/** A file that the user chose or took. It has a path on a phone, and the browser's own file in a browser. */
export interface PickedFile {
  name: string;
  /** Bytes. */
  length: number;
  path?: string;
  file?: Blob;
  md5?: string;
  /** Shows or plays the file. */
  url: string;
}

/** Hears which of several chosen files were left out, and why. */
export type OnLeftOut = (reason: string) => void;

/** What can be used of the chosen files. Fails when nothing remains. */
export const usable = async <Item>(
  items: Item[],
  problemOf: (item: Item) => string | undefined | Promise<string | undefined>,
  onLeftOut?: OnLeftOut,
): Promise<Item[]> => {
  const problems = await Promise.all(items.map(problemOf));
  const good = items.filter((_, index) => !problems[index]);
  const reason = problems.filter(Boolean).join('，');
  if (reason && !good.length) throw new Unavailable(reason);
  if (reason) onLeftOut?.(reason);
  return good;
};

export const emptyFile = (name: string): string => t('“{{name}}”是空文件', { name });
