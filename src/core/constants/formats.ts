import { addDay, compareDay, formatDate, type Time, toDate } from '../date';

export { addDay, compareDay };

/** Lists group by the first ten characters, which are the day. */
export const formatUnixtimestamp = (time: Time): string => formatDate(time);
export const formatUnixtimestampYMDHM = (time: Time): string => formatDate(time, 'yyyy-MM-dd hh:mm');
export const formatUnixtimestampMessage = formatUnixtimestampYMDHM;

/** Formats only the day. Times before 2000 come from empty fields and give an empty text. */
export function formatUnixtimestampSimple(time: Time, yearEnd = '-', monthEnd = '-', dayEnd = ''): string {
  const date = toDate(time);
  if (!date || date.getFullYear() < 2000) return '';
  const [year, month, day] = formatDate(date, 'yyyy MM dd').split(' ');
  return `${year}${yearEnd}${month}${monthEnd}${day}${dayEnd}`;
}

/** The section of an album to which a photo belongs. */
export const formatUnixTimestampGallery = (time: number): { key: string; date: Date } => ({
  key: formatDate(time, 'yyyy年MM月dd日'),
  date: new Date(time),
});

const units = ['B', 'KB', 'MB', 'GB', 'TB', 'PB', 'EB', 'ZB', 'YB'];

export function formatDataSize(size: number | string | null | undefined = 0, empty = '0B'): string {
  const bytes = Number(size);
  if (!(bytes > 0)) return empty;
  const power = Math.min(Math.max(Math.floor(Math.log2(bytes) / 10), 0), units.length - 1);
  return `${(bytes / 1024 ** power).toFixed(2)}${units[power]}`;
}

/** Converts an error or native event to JSON, including the properties that `JSON.stringify` omits for errors. */
export function getErrorString(error: unknown): string {
  if (error === null || error === undefined) return '';
  if (typeof error !== 'object') return String(error);
  const members = Object.getOwnPropertyNames(error).map((name) => [name, Reflect.get(error, name)]);
  return JSON.stringify(Object.fromEntries(members));
}

/** Removes floating-point errors, which would show in sums and decide whether a value is within a limit. */
export const exact = (value: number): number => Number(Number(value).toFixed(9));

/** Rounds a figure to two decimals. */
export const roundFigure = (figure: number | string = 0): number => Number(Number(figure).toFixed(2));
