import { readBlob } from '../internal/storage/privateFiles';

/** Returns the source under which an image or a player finds one of the client's files. URLs are returned unchanged. */
export const mediaAddress = async (path: string): Promise<string> =>
  /^(?!file:)[a-z]+:/.test(path) ? path : URL.createObjectURL(await readBlob(path));
