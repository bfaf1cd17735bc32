import { t } from '#/core/i18n';
import { Unavailable } from '../../unavailable';

export type PickKind = 'image' | 'video' | 'all';

/** A file that the user chose or took. On a phone it has a path, in a browser it is the browser's own `File`. */
export interface PickedFile {
  name: string;
  /** Bytes. */
  length: number;
  path?: string;
  file?: Blob;
  md5?: string;
  /** Address under which the file can be shown or played. */
  url: string;
}

/** Called with the reason when some of the chosen files were left out. */
export type OnLeftOut = (reason: string) => void;

/** Returns those of the chosen files that can be used. Fails if none can. */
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
