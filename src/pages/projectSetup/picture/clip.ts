import type { Part, Size } from '#/platform/media/picture';

/** The part of a picture under the frame: the point at its centre, and the zoom. */
export interface Clip {
  x: number;
  y: number;
  /** At 1, the picture just fills the frame. */
  zoom: number;
}

const MOST = 5;

const within = (value: number, least: number, most: number) => Math.max(least, Math.min(value, most));

/** The size of one pixel of the picture in the window. */
export const scaleOf = (picture: Size, frame: Size, { zoom }: Clip): number =>
  zoom * Math.max(frame.width / picture.width, frame.height / picture.height);

/** Limits zoom and position, so that the picture always fills the frame. */
export const inside = (picture: Size, frame: Size, clip: Clip): Clip => {
  const zoom = within(clip.zoom, 1, MOST);
  const scale = scaleOf(picture, frame, { ...clip, zoom });
  const [x, y] = [frame.width / scale / 2, frame.height / scale / 2];
  return { zoom, x: within(clip.x, x, picture.width - x), y: within(clip.y, y, picture.height - y) };
};

/** The part in whole pixels. Phones refuse a part that exceeds the picture even by a fraction of a pixel. */
export const partOf = (picture: Size, frame: Size, clip: Clip): Part => {
  const scale = scaleOf(picture, frame, clip);
  const width = Math.min(Math.round(frame.width / scale), picture.width);
  const height = Math.min(Math.round(frame.height / scale), picture.height);
  return {
    x: within(Math.round(clip.x - width / 2), 0, picture.width - width),
    y: within(Math.round(clip.y - height / 2), 0, picture.height - height),
    width,
    height,
  };
};
