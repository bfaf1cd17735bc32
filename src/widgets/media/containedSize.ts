export interface Size {
  width: number;
  height: number;
}

/** The size of a picture that fits completely into a box. */
export const containedSize = (picture: Size, box: Size): Size => {
  const scale = Math.min(box.width / picture.width, box.height / picture.height);
  return { width: picture.width * scale, height: picture.height * scale };
};
