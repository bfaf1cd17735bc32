import type { Size } from './markPlace';

/** A chosen file: phones have a path for it, browsers an object URL. */
export interface PictureSource {
  path?: string;
  url?: string;
}

export type OpenPicture = PictureSource & Size & { url: string };

/** In pixels of the picture. */
export type Part = Size & { x: number; y: number };
