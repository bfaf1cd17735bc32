/** A file that the user took or chose: a path on a phone, the file itself in a browser. */
export interface FileSource {
  name?: string;
  path?: string;
  file?: Blob;
}

export type KeptFile = Pick<FileSource, 'path' | 'file'> & { url: string };
