import { addDay, compareDay, formatDate, type Time, toDate } from '../date';

export { addDay, compareDay };

/** Lists group by the first ten characters, the day. */
export const formatUnixtimestamp = (time: Time): string => formatDate(time);
export const formatUnixtimestampYMDHM = (time: Time): string => formatDate(time, 'yyyy-MM-dd hh:mm');
export const formatUnixtimestampMessage = formatUnixtimestampYMDHM;

/** The day alone; times before 2000 come from empty fields. */
export function formatUnixtimestampSimple(time: Time, yearEnd = '-', monthEnd = '-', dayEnd = ''): string {
  const date = toDate(time);
  if (!date || date.getFullYear() < 2000) return '';
  const [year, month, day] = formatDate(date, 'yyyy MM dd').split(' ');
  return `${year}${yearEnd}${month}${monthEnd}${day}${dayEnd}`;
}

/** The section of an album that a photo belongs to. */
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

/** An error or native event as JSON text, with the members that JSON leaves out of errors. */
export function getErrorString(error: unknown): string {
  if (error === null || error === undefined) return '';
  if (typeof error !== 'object') return String(error);
  const members = Object.getOwnPropertyNames(error).map((name) => [name, Reflect.get(error, name)]);
  return JSON.stringify(Object.fromEntries(members));
}

/** Takes away the error of binary fractions, which shows in sums and decides about what lies on a limit. */
export const exact = (value: number): number => Number(Number(value).toFixed(9));

/** A figure without the endless decimals of sums and divisions. */
export const roundFigure = (figure: number | string = 0): number => Number(Number(figure).toFixed(2));
