// QR codes in front of the browser's camera, and as pictures.
import { writeFileSync } from 'node:fs';
import { tmpdir } from 'node:os';
import { join } from 'node:path';
import QRCode from 'qrcode';

const width = 480;
const height = 640;
const cell = 8;

/** The film that Chromium's camera shows. Each worker has a camera of its own. */
const film = join(tmpdir(), `code-${process.pid}.y4m`);

/** One grey frame, with or without a code in its middle. */
const frameOf = (text?: string): Buffer => {
  const light = Buffer.alloc(width * height, 190);
  if (text) {
    const { size, data } = QRCode.create(text, { errorCorrectionLevel: 'M' }).modules;
    const side = (size + 8) * cell;
    const [left, top] = [Math.floor((width - side) / 2), Math.floor((height - side) / 2)];
    for (let y = 0; y < side; y += 1) {
      for (let x = 0; x < side; x += 1) {
        const [column, row] = [Math.floor(x / cell) - 4, Math.floor(y / cell) - 4];
        const isInside = column >= 0 && row >= 0 && column < size && row < size;
        light[(top + y) * width + left + x] = isInside && data[row * size + column] ? 20 : 235;
      }
    }
  }
  return Buffer.concat([light, Buffer.alloc((width * height) / 2, 128)]);
};

/** Holds a code in front of the camera, or removes it. The camera reads the film when it is opened. */
export const holdUp = (text?: string): void => {
  const frame = Buffer.concat([Buffer.from('FRAME\n'), frameOf(text)]);
  const head = Buffer.from(`YUV4MPEG2 W${width} H${height} F10:1 Ip A1:1 C420jpeg\n`);
  writeFileSync(film, Buffer.concat([head, frame, frame]));
};

export const codeCamera = [
  '--use-fake-device-for-media-stream',
  '--use-fake-ui-for-media-stream',
  `--use-file-for-fake-video-capture=${film}`,
];

export const codePicture = async (text: string) => ({
  name: '二维码.png',
  mimeType: 'image/png',
  buffer: await QRCode.toBuffer(text, { width: 600 }),
});
