/** The picture on which a code was read. */
export interface PictureInfo {
  /** Its path on the device. */
  uri: string;
  width: number;
  height: number;
}

/** A code that was read. */
export interface Reading {
  data: string;
  type: 'qr';
  pictureInfo?: PictureInfo;
}
