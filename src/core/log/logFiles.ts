import { platformName } from '#/platform/client';
import { appendFile, exists, folders, stat, writeFile } from '#/platform/storage/files';

const maxSize = 5 * 1024 * 1024;
export const logFolder = `${platformName === 'ios' ? folders.documents : folders.external}/tellanLogData`;

/** `JSON.stringify` omits an error's message and stack, so add them. */
const withAllMembers = (_key: string, value: unknown): unknown =>
  value instanceof Error ? { ...value, message: value.message, stack: value.stack, cause: value.cause } : value;

export const toJson = (value: unknown): string => JSON.stringify(value, withAllMembers);

const entryText = (values: unknown[]): string =>
  values.map((value) => (typeof value === 'object' && value !== null ? toJson(value) : value)).join('\r\n');

let lastEntry: Promise<unknown> = Promise.resolve();
let day = '';
/** Number of the current file, starting at 0 every day. After a restart, full files are skipped. */
let index = 0;

async function append(time: Date, text: string): Promise<void> {
  const today = [time.getFullYear(), time.getMonth() + 1, time.getDate()].join('-');
  if (day !== today) {
    day = today;
    index = 0;
  }
  const line = `${[time.getHours(), time.getMinutes(), time.getSeconds()].join(':')} ${text}`;
  for (;;) {
    const path = `${logFolder}/${day}_${index}.log`;
    if (!(await exists(path))) return writeFile(path, line, 'utf8');
    if ((await stat(path)).size <= maxSize) return appendFile(path, `\r\n${line}`, 'utf8');
    index += 1;
  }
}

/** Appends an entry to today's log file, after all earlier entries. */
export function writeLog(values: unknown[]): Promise<void> {
  const time = new Date();
  const text = entryText(values);
  const written = lastEntry.then(() => append(time, text));
  // A failed write, e.g. on a full disk, must not block later entries.
  lastEntry = written.catch(() => undefined);
  return written;
}
