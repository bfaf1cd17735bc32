/** One reading, as the bytes of a device give it. */
interface Converted {
  dValue?: number;
  /** For devices that measure several things at once. */
  dValues?: number[];
  sValue?: string;
  unit?: string;
}

/** Turns what a device tells into the readings that are complete with it: none while more is to come. */
export type Converter = (bytes: number[]) => Converted[];

/** Bytes of a reading that comes in pieces. */
let buffer: number[] = [];

export const resetReadByteBuffer = (): void => {
  buffer = [];
};

const lineEnd = /[\r\n]+/;
/** Longer than any reading: whoever sends this sends no lines of text. */
const LONGEST = 256;

/** Feet with inches, or a fraction: more than one number makes the reading, and its first means nothing alone. */
const severalNumbers = /^[\d/]|^(ft|['′]).*\d/i;

const readLine = (line: string): Converted[] => {
  const [, before = '', number, rest = ''] = /^([^\d.+-]*)([-+]?(?:\d+(?:\.\d+)?|\.\d+))\s*(.*)$/.exec(line) ?? [];
  const unit = severalNumbers.test(rest) ? rest : rest.split(/[\s\d,;]/, 1)[0];
  // Devices number their errors: what follows other text is a reading only with its unit.
  if (!number || (before.trim() && !unit)) return [];
  return [{ dValue: Number(number), sValue: line, ...(unit && { unit }) }];
};

/** Lines of text: the first number counts, with the unit behind it. */
const readText: Converter = (bytes) => {
  const end = Math.max(bytes.lastIndexOf(10), bytes.lastIndexOf(13)) + 1;
  const text = end ? [...buffer, ...bytes.slice(0, end)] : [];
  buffer = [...(end ? [] : buffer), ...bytes.slice(end)].slice(-LONGEST);
  return new TextDecoder().decode(Uint8Array.from(text)).split(lineEnd).flatMap(readLine);
};

/** By the kind that the server names for a model; "*" is for those that name none. */
export const converters: Record<string, Converter> = { '*': readText };
