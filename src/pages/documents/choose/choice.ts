import type { Id } from '#/core/ids';
import type { DocFile } from '#/services/documents';

/** The data of a chosen file that the calling page gets. */
export interface ChosenFile {
  fileId: Id;
  objectId: Id;
  name: string;
}

/** The settings of a choice. They are passed through all pages of the choice. */
export interface FileChoice {
  single: boolean;
  accepts: (file: DocFile) => boolean;
  onDone: (files: ChosenFile[]) => void;
}

/** A rule of the calling page: takes a list of files and returns those that can be chosen. */
export type FileFilter = (files: { filename: string }[]) => unknown[];

const endings = ['xlsx', 'doc', 'docx', 'pdf'];

export const acceptedBy =
  (filter?: FileFilter) =>
  ({ name }: DocFile): boolean =>
    filter ? filter([{ filename: name }]).length > 0 : endings.some((ending) => name.toLowerCase().endsWith(ending));
