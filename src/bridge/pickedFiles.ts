import { OfflineManager2 } from '#/offline/fileTasks';
import type { UploadSourceFile } from '#/services/uploads';
import { ownPath } from './folders';

type Content = Pick<UploadSourceFile, 'path' | 'file'>;

/** What the user has picked for web pages lies where his camera or album put it. Pages name it by its key. */
const picked = new Map<string, Content>();

export const rememberPicked = (files: readonly (Content & { randomKey?: string })[]): void => {
  for (const { randomKey, path, file } of files) if (randomKey) picked.set(randomKey, { path, file });
};

/** A file as a page hands it back: one just picked, one of the file store, or one by the path that the page was given. */
export interface GivenFile {
  randomKey?: string;
  userKey?: string;
  fileSource?: string;
  extension?: string;
  path?: string;
}

/** Finds the content of a file that a page was given. Nothing else on the device can be named so. */
export const contentOf = async (file: GivenFile): Promise<Content> => {
  const known = picked.get(file.randomKey ?? '');
  if (known) return known;
  return { path: file.userKey ? await OfflineManager2.filePath(file) : ownPath(file.path) };
};
