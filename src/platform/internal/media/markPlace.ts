export interface Size {
  width: number;
  height: number;
}

/** Where a mark was shown over the camera's preview, in points. */
export interface MarkPlace extends Size {
  pageX: number;
  pageY: number;
  /**
   * Set if the device's left (3) or right (4) side was down. The photo is then rotated: `pageX` starts at the side that
   * becomes its top, `pageY` at the one that becomes its left.
   */
  landscape?: 3 | 4;
}

/** By how many degrees the photo has to be rotated to stand upright. */
export const turnOf = ({ landscape }: Pick<MarkPlace, 'landscape'>): -90 | 0 | 90 =>
  landscape === 3 ? -90 : landscape === 4 ? 90 : 0;

/**
 * Returns where the mark belongs on the photo, in pixels. The preview covers its box, so it hides a part of the photo
 * at two opposite edges. `photo` is the size before the rotation.
 */
export const markOnPhoto = (photo: Size, box: Size, place: MarkPlace): Size & { x: number; y: number } => {
  const scale = Math.max(box.width / photo.width, box.height / photo.height);
  const fromEdge = (distance: number, side: 'width' | 'height') =>
    (distance + (photo[side] * scale - box[side]) / 2) / scale;
  const across = fromEdge(place.pageX, 'width');
  const down = fromEdge(place.pageY, 'height');
  const [x, y] = place.landscape ? [down, across] : [across, down];
  return { x, y, width: place.width / scale, height: place.height / scale };
};
