/*
 * Draws pictures as small text files on the phone's disk and reads their size back from the text.
 * The manipulator starts from a file's size, changes only numbers in memory, and writes a new file
 * when the rendered result is saved. The source file stays untouched, and its description is
 * carried over.
 */
import type { Disk } from './disk';

interface Size {
  width: number;
  height: number;
}

/** Pictures are text files that contain their size in pixels and a description of their content. */
export const makePictures = (disk: Disk) => {
  const draw = ({ width, height }: Size, folder: string, drawn = '') =>
    disk.leave(folder, 'jpg', `picture ${width}x${height} ${drawn}`);

  const sizeOf = (uri: string): Size => {
    const [, width, height] = /^picture (\d+)x(\d+)/.exec(disk.read(uri)) ?? [];
    // Without a match nothing is destructured, so a missing height means that the file is no
    // picture.
    if (!height) throw new Error(`Not a picture: ${uri}`);
    return { width: Number(width), height: Number(height) };
  };

  /** The native side of the package that changes pictures. */
  class Change {
    private size: Size;
    constructor(private readonly uri: string) {
      this.size = sizeOf(uri);
    }
    rotate(degrees: number) {
      const { width, height } = this.size;
      // A quarter turn swaps the sides: 90 % 180 is 90. For 180 the remainder is 0 and the size
      // stays.
      if (degrees % 180) this.size = { width: height, height: width };
      return this;
    }
    crop({ width, height }: Size) {
      this.size = { width: Math.round(width), height: Math.round(height) };
      return this;
    }
    resize({ width, height }: Partial<Size>) {
      // Keeps the proportions if one side is missing: 1080 by 1920 resized to width 540 gives a
      // shape of 0.5625 and the height 960.
      const shape = this.size.width / this.size.height;
      this.size = {
        width: Math.round(width ?? (height ?? 0) * shape),
        height: Math.round(height ?? (width ?? 0) / shape),
      };
      return this;
    }
    async renderAsync() {
      const { size } = this;
      return { ...size, release: () => undefined, saveAsync: async () => ({ ...size, uri: this.save() }) };
    }
    release() {
      // Nothing to free.
    }
    private save() {
      // Splits at the space after the size: 'picture 1080x1920 of the site' gives 'of the site' as
      // the description.
      const [, drawn] = disk.read(this.uri).split(/(?<=x\d+) /);
      return draw(this.size, 'ImageManipulator', drawn);
    }
  }
  return {
    draw,
    sizeOf,
    manipulator: { manipulate: (uri: string) => new Change(uri), Context: Change, Image: class {} },
  };
};

export type Pictures = ReturnType<typeof makePictures>;
