import type { Id } from '#/core/ids';

export interface FoundFile {
  fileId: Id;
  name: string;
  buildingId?: Id;
  buildingName?: string;
  objectId?: string;
  thumbnailUrl?: string;
}

const marks = /<span class='highlight-search'>|<\/span>/g;

/** The server marks the matches within the name. */
export const withoutMarks = <File extends { name: string }>(file: File): File => ({
  ...file,
  name: file.name.replaceAll(marks, ''),
});
