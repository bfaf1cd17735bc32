import type { Id } from '#/core/ids';
import type { DocFile } from '#/services/documents';

/** What the opener gets to know of a file. */
export interface ChosenFile {
  fileId: Id;
  objectId: Id;
  name: string;
}

/** What is to be chosen, on all pages of the way there. */
export interface FileChoice {
  single: boolean;
  accepts: (file: DocFile) => boolean;
  onDone: (files: ChosenFile[]) => void;
}

/** An opener's own rule takes a list and gives what is left of it. */
export type FileFilter = (files: { filename: string }[]) => unknown[];

const endings = ['xlsx', 'doc', 'docx', 'pdf'];

export const acceptedBy =
  (filter?: FileFilter) =>
  ({ name }: DocFile): boolean =>
    filter ? filter([{ filename: name }]).length > 0 : endings.some((ending) => name.toLowerCase().endsWith(ending));
