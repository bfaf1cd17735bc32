import type { FileSource } from '#/platform/internal/storage/fileSource';
import { dropFile, keepFile, keptFile } from '#/platform/internal/storage/waitingFiles';
import { getAllKeys, getItem, removeItem, setItem } from '#/platform/storage/keyValue';
import { readSync, storeSync } from '#/platform/window/syncStorage';

/** A photo, video or other file in a record that has not been uploaded yet. */
interface WaitingFile extends FileSource {
  randomKey: string;
}

/** Properties of a file that are valid only until the client ends. */
const passing = ['file', 'path', 'url', 'thumbUrl', 'thumbnailPath', 'error'];

const isWaiting = (value: unknown): value is WaitingFile => {
  const { randomKey, objectId, file, path } = Object(value);
  return Boolean(randomKey && !objectId && (file || path));
};

/** Whether a value stands for a stored file. Checks the key too, because forms may have an `isKept` field. */
const isKeptFile = (value: unknown): value is WaitingFile => {
  const { isKept, randomKey } = Object(value);
  return Boolean(isKept && randomKey);
};

/** A file may stand in several places of a record, such as the form and the parameters of its page. */
const keysIn = (text: string): string[] => {
  const keys = new Set<string>();
  JSON.parse(text, (_name, value) => {
    if (isKeptFile(value)) keys.add(value.randomKey);
    return value;
  });
  return [...keys];
};

/** The keys of the files that are stored for each record, and of those that its newest version needs. */
const filesOf = new Map<string, { stored: Set<string>; needed: readonly string[] }>();

/** Records that were written synchronously while a window closed, in case the normal store did not finish. */
const LAST = 'lastRecords';
const lastTexts = (): Record<string, string> => JSON.parse(readSync(LAST) ?? '{}');
const setLast = (key: string, text?: string): void => {
  const { [key]: before, ...others } = lastTexts();
  if (text === before) return;
  const texts = text === undefined ? others : { ...others, [key]: text };
  storeSync(LAST, Object.keys(texts).length ? JSON.stringify(texts) : null);
};

/** Returns the text of a record, or null if there is none. */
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
 * Stores a record and its files permanently. When a window is about to close, only a record written `atOnce` is safe.
 */
export const setRecord = async (key: string, record: object, atOnce = false): Promise<void> => {
  const waiting = new Map<string, WaitingFile>();
  const text = JSON.stringify(record, (_name, value) => {
    if (!isWaiting(value)) return value;
    waiting.set(value.randomKey, value);
    const lasting = Object.entries(value).filter(([name]) => !passing.includes(name));
    return { ...Object.fromEntries(lasting), isKept: true };
  });
  setLast(key, atOnce ? text : undefined);
  const now = [...waiting.keys()];
  const files = filesOf.get(key) ?? { stored: new Set(), needed: [] };
  filesOf.set(key, files);
  files.needed = now;
  const store = async (one: string) => {
    files.stored.add(one);
    try {
      await keepFile(one, waiting.get(one) as WaitingFile);
    } catch (error) {
      // The next version stores it again.
      files.stored.delete(one);
      throw error;
    }
  };
  await Promise.all([setItem(key, text), ...now.filter((one) => !files.stored.has(one)).map(store)]);
  // Only now, because on a full device the earlier version stays, and still needs its files.
  const old = [...files.stored].filter((one) => !now.includes(one) && !files.needed.includes(one));
  for (const one of old) files.stored.delete(one);
  await Promise.all(old.map(dropFile));
};

/** Returns the record with its files, as if they had just been chosen. Files that no longer exist are left out. */
export const getRecord = async <T>(key: string): Promise<T | null> => {
  const text = await recordText(key);
  if (text === null) return null;
  const keys = keysIn(text);
  // After a failed save, the text also names files that are not stored.
  if (!filesOf.has(key)) filesOf.set(key, { stored: new Set(keys), needed: keys });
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
  const keys = [...(filesOf.get(key)?.stored ?? keysIn((await recordText(key)) ?? 'null'))];
  filesOf.delete(key);
  setLast(key);
  await Promise.all([removeItem(key), ...keys.map(dropFile)]);
};
