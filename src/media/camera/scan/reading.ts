/** The picture from which a code was read. */
export interface PictureInfo {
  /** Path on the device. */
  uri: string;
  width: number;
  height: number;
}

/** The result of a scan. */
export interface Reading {
  data: string;
  type: 'qr';
  pictureInfo?: PictureInfo;
}
