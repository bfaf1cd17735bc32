import type { Size } from './markPlace';

/** A chosen file: phones have it at a path, browsers at an address. */
export interface PictureSource {
  path?: string;
  url?: string;
}

export type OpenPicture = PictureSource & Size & { url: string };

/** In pixels of the picture. */
export type Part = Size & { x: number; y: number };
