import type { FileSource } from '#/platform/internal/storage/fileSource';
import { dropFile, keepFile, keptFile } from '#/platform/internal/storage/waitingFiles';
import { getAllKeys, getItem, removeItem, setItem } from '#/platform/storage/keyValue';
import { keepAtOnce, readKept } from '#/platform/window/lastMoment';

/** A photo, video or file in a record that is not stored on the server yet. */
interface WaitingFile extends FileSource {
  randomKey: string;
}

/** What ends with this run of the client. */
const passing = ['file', 'path', 'url', 'thumbUrl', 'thumbnailPath', 'error'];

const isWaiting = (value: unknown): value is WaitingFile => {
  const { randomKey, objectId, file, path } = Object(value);
  return Boolean(randomKey && !objectId && (file || path));
};

/** As the text of a record names a file that lies beside it; other records may use the same word. */
const isKeptFile = (value: unknown): value is WaitingFile => {
  const { isKept, randomKey } = Object(value);
  return Boolean(isKept && randomKey);
};

const keysIn = (text: string): string[] => {
  const keys: string[] = [];
  JSON.parse(text, (_name, value) => {
    if (isKeptFile(value)) keys.push(value.randomKey);
    return value;
  });
  return keys;
};

/** The files that are kept for each record. */
const filesOf = new Map<string, readonly string[]>();

/** Texts that were written when their window was left, since it may have ended before the store had them. */
const LAST = 'lastRecords';
const lastTexts = (): Record<string, string> => JSON.parse(readKept(LAST) ?? '{}');
const setLast = (key: string, text?: string): void => {
  const { [key]: before, ...others } = lastTexts();
  if (text === before) return;
  const texts = text === undefined ? others : { ...others, [key]: text };
  keepAtOnce(LAST, Object.keys(texts).length ? JSON.stringify(texts) : null);
};

/** The text of a record; nothing when there is none. */
export const recordText = async (key: string): Promise<string | null> => {
  const last = lastTexts()[key];
  if (last === undefined) return getItem(key);
  await setItem(key, last);
  setLast(key);
  return last;
};

export const recordKeys = async (): Promise<string[]> => [
  ...new Set([...Object.keys(lastTexts()), ...(await getAllKeys())]),
];

/**
 * Keeps a record with the files in it, so that it outlives the client. In the last moment of a window only what is
 * written `atOnce` is safe.
 */
export const setRecord = async (key: string, record: object, atOnce = false): Promise<void> => {
  const waiting: WaitingFile[] = [];
  const text = JSON.stringify(record, (_name, value) => {
    if (!isWaiting(value)) return value;
    waiting.push(value);
    const lasting = Object.entries(value).filter(([name]) => !passing.includes(name));
    return { ...Object.fromEntries(lasting), isKept: true };
  });
  setLast(key, atOnce ? text : undefined);
  const before = filesOf.get(key) ?? [];
  const now = waiting.map(({ randomKey }) => randomKey);
  filesOf.set(key, now);
  await Promise.all([
    setItem(key, text),
    ...waiting.filter(({ randomKey }) => !before.includes(randomKey)).map((file) => keepFile(file.randomKey, file)),
    ...before.filter((one) => !now.includes(one)).map(dropFile),
  ]);
};

/** The record with its files, as if they had just been chosen. One whose file is gone is left out. */
export const getRecord = async <T>(key: string): Promise<T | null> => {
  const text = await recordText(key);
  if (text === null) return null;
  const keys = keysIn(text);
  filesOf.set(key, keys);
  const files = new Map(await Promise.all(keys.map(async (one) => [one, await keptFile(one)] as const)));
  return JSON.parse(text, (_name, value) => {
    if (Array.isArray(value)) return value.filter((entry) => entry !== undefined);
    if (!isKeptFile(value)) return value;
    const { isKept: _isKept, ...file } = value as WaitingFile & { isKept: true };
    const kept = files.get(file.randomKey);
    return kept && { ...file, ...kept };
  }) as T;
};

export const removeRecord = async (key: string): Promise<void> => {
  const keys = filesOf.get(key) ?? keysIn((await recordText(key)) ?? 'null');
  filesOf.delete(key);
  setLast(key);
  await Promise.all([removeItem(key), ...keys.map(dropFile)]);
};
