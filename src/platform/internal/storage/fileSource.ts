/** A file that the user took or chose: a path on a phone, a `Blob` in a browser. */
export interface FileSource {
  name?: string;
  path?: string;
  file?: Blob;
}

export type KeptFile = Pick<FileSource, 'path' | 'file'> & { url: string };
