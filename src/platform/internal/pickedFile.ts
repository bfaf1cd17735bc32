export type PickKind = 'image' | 'video' | 'all';

/** A file that the user chose or took. It has a path on a phone, and the browser's own file in a browser. */
export interface PickedFile {
  name: string;
  /** Bytes. */
  length: number;
  path?: string;
  file?: Blob;
  md5?: string;
  /** Shows or plays the file. */
  url: string;
}
