/** One reading, converted from the bytes of a device. */
interface Converted {
  dValue?: number;
  /** For devices that measure several things at once. */
  dValues?: number[];
  sValue?: string;
  unit?: string;
}

/** Converts the bytes of a device to the readings that they complete. Returns none while a reading is incomplete. */
export type Converter = (bytes: number[]) => Converted[];

/** The bytes of an incomplete reading. */
let buffer: number[] = [];

export const resetReadByteBuffer = (): void => {
  buffer = [];
};

const lineEnd = /[\r\n]+/;
/** Longer than any reading. A device that sends more without a line break does not send text. */
const LONGEST = 256;

/** Feet with inches, or a fraction. The reading consists of several numbers, so the first one alone would be wrong. */
const severalNumbers = /^[\d/]|^(ft|['′]).*\d/i;

const readLine = (line: string): Converted[] => {
  const [, before = '', number, rest = ''] = /^([^\d.+-]*)([-+]?(?:\d+(?:\.\d+)?|\.\d+))\s*(.*)$/.exec(line) ?? [];
  const unit = severalNumbers.test(rest) ? rest : rest.split(/[\s\d,;]/, 1)[0];
  // Devices also number their errors. After other text, a number is a reading only if it has a unit.
  if (!number || (before.trim() && !unit)) return [];
  return [{ dValue: Number(number), sValue: line, ...(unit && { unit }) }];
};

/** Parses lines of text. Uses the first number, with the unit after it. */
const readText: Converter = (bytes) => {
  const end = Math.max(bytes.lastIndexOf(10), bytes.lastIndexOf(13)) + 1;
  const text = end ? [...buffer, ...bytes.slice(0, end)] : [];
  buffer = [...(end ? [] : buffer), ...bytes.slice(end)].slice(-LONGEST);
  return new TextDecoder().decode(Uint8Array.from(text)).split(lineEnd).flatMap(readLine);
};

/** The converters, by the type that the server sets for a model. "*" is for models without a type. */
export const converters: Record<string, Converter> = { '*': readText };
