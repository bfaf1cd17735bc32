import type { Part, Size } from '#/platform/media/picture';

/** What of a picture lies under the frame: the point in its middle, and how much it is enlarged. */
export interface Clip {
  x: number;
  y: number;
  /** At 1 the picture is as small as it can be without leaving a gap. */
  zoom: number;
}

const MOST = 5;

const within = (value: number, least: number, most: number) => Math.max(least, Math.min(value, most));

/** How many points of the window one pixel of the picture takes. */
export const scaleOf = (picture: Size, frame: Size, { zoom }: Clip): number =>
  zoom * Math.max(frame.width / picture.width, frame.height / picture.height);

/** The frame never shows more than there is. */
export const inside = (picture: Size, frame: Size, clip: Clip): Clip => {
  const zoom = within(clip.zoom, 1, MOST);
  const scale = scaleOf(picture, frame, { ...clip, zoom });
  const [x, y] = [frame.width / scale / 2, frame.height / scale / 2];
  return { zoom, x: within(clip.x, x, picture.width - x), y: within(clip.y, y, picture.height - y) };
};

/** In whole pixels of the picture: phones refuse a part that is wider by any fraction. */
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
