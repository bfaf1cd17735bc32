import { fileUri } from '../internal/storage/devicePaths';

/** What an image or a player takes as its source for a file of the client; an address is given back as it is. */
export const mediaAddress = async (path: string): Promise<string> =>
  /^(?!file:)[a-z]+:/.test(path) ? path : fileUri(path);
