import { fileUri } from '../internal/storage/devicePaths';

/** Returns the source under which an image or a player finds one of the client's files. URLs are returned unchanged. */
export const mediaAddress = async (path: string): Promise<string> =>
  /^(?!file:)[a-z]+:/.test(path) ? path : fileUri(path);
