/*
 * Pairs a text with the photo that belongs to it.
 */
import type { Photo } from './camera';

export interface CodePicture {
  text: string;
  photo: Photo;
}
