import type { Size } from '#/platform/media/picture';

/** The largest picture of the cameras' shape, 9:16, that fits into the room; in a wide room it lies on its side. */
export const previewSize = (room: Size): Size => {
  const shape = room.width > room.height ? 16 / 9 : 9 / 16;
  const width = Math.min(room.width, room.height * shape);
  return { width, height: width / shape };
};
