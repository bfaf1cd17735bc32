import type { Size } from '#/platform/media/picture';

/** The largest 9:16 picture that fits into the room. In a wide room it is 16:9. */
export const previewSize = (room: Size): Size => {
  const shape = room.width > room.height ? 16 / 9 : 9 / 16;
  const width = Math.min(room.width, room.height * shape);
  return { width, height: width / shape };
};
