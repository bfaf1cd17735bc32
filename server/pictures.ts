import { deflateSync } from 'node:zlib';

export type Colour = [red: number, green: number, blue: number];

/** The CRC-32 checksum for PNG files. Node.js contains one only since 20.15. */
function crc32(data: Buffer) {
  let crc = -1;
  for (const byte of data) {
    crc ^= byte;
    for (let bit = 0; bit < 8; bit++) crc = crc & 1 ? (crc >>> 1) ^ 0xedb88320 : crc >>> 1;
  }
  return ~crc >>> 0;
}

function chunk(type: string, data: Buffer) {
  const body = Buffer.concat([Buffer.from(type, 'latin1'), data]);
  const length = Buffer.alloc(4);
  const check = Buffer.alloc(4);
  length.writeUInt32BE(data.length);
  check.writeUInt32BE(crc32(body));
  return Buffer.concat([length, body, check]);
}

/** Creates a PNG. `paint` returns the colour of each pixel. */
export function png(width: number, height: number, paint: (x: number, y: number) => Colour) {
  const header = Buffer.alloc(13);
  header.writeUInt32BE(width, 0);
  header.writeUInt32BE(height, 4);
  header.set([8, 2, 0, 0, 0], 8);
  const rows = Buffer.alloc(height * (1 + width * 3));
  for (let y = 0; y < height; y++) {
    for (let x = 0; x < width; x++) rows.set(paint(x, y), y * (1 + width * 3) + 1 + x * 3);
  }
  const signature = Buffer.from([0x89, 0x50, 0x4e, 0x47, 0x0d, 0x0a, 0x1a, 0x0a]);
  return Buffer.concat([
    signature,
    chunk('IHDR', header),
    chunk('IDAT', deflateSync(rows)),
    chunk('IEND', Buffer.alloc(0)),
  ]);
}

/** A replacement for a photo of the site: the shell of a building in the given colour, with the sky. */
export const sitePhoto = (colour: Colour) =>
  png(640, 480, (x, y) => {
    if (y > 420) return [120, 108, 92];
    if (x < 140 || x > 520 || y < 90) return [200 - y / 8, 220 - y / 10, 240];
    const slab = y % 66 < 10 || x % 95 < 8;
    return slab ? colour : [70, 76, 84];
  });

/** The shapes of the digits 0 to 9. Each octal digit is a row of three pixels. */
const digits = ['75557', '26227', '71747', '71717', '55711', '74717', '74757', '71111', '75757', '75717'];

/** A picture with digits that the user has to type. */
export const captcha = (text: string) =>
  png(24 + text.length * 32, 56, (x, y) => {
    const column = Math.floor((x - 12) / 8);
    const row = Math.floor((y - 8) / 8);
    const line = digits[Number(text[Math.floor(column / 4)])]?.[row];
    const inked = x >= 12 && column % 4 < 3 && ((Number(line) >> (2 - (column % 4))) & 1) === 1;
    return inked ? [40, 60, 110] : [236, 240, 248];
  });
