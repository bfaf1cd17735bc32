import { logError } from '#/core/log';
import { randomKey } from '../../projectQueues/randomKey';
import { type FileRow, fileRow } from '../database/rows';
import { type FileEngine, fileEngine } from '../engine';
import { lockTask } from '../lockTask';
import { digestInfo, type FileFacts } from '../store/fileFacts';
import { appModule } from '../store/fileSources';

/** A file that the client itself has created or selected, such as a photo. */
export interface AppFile {
  path: string;
  name: string;
  extension?: string;
  length?: number;
  digest?: string;
  md5?: string;
  ctime?: number | string;
  mtime?: number | string;
  /** JSON text. */
  extData?: string;
  /** A thumbnail of the file, which is stored beside it. */
  thumbnailPath?: string;
  /** The beginning of the key. */
  userKey?: string;
  position?: unknown;
}

type Owner = Pick<FileRow, 'moduleCode' | 'fileSource'>;

const measure = async ({ path, length, digest, md5, name }: AppFile): Promise<Partial<FileFacts>> => {
  if (length && (digest || md5) && name) return {};
  return digestInfo(path, digest || md5).catch((error) => {
    logError('digestInfo', error);
    return {};
  });
};

/** Stores the file before its entry. When this resolves, the caller may delete the original. */
const saveOneAppFile = async (file: AppFile, userKey: string, owner: Owner, { ready, store, database }: FileEngine) => {
  await ready();
  const release = await lockTask();
  try {
    const facts = await measure(file);
    const row = fileRow({
      ...owner,
      userKey,
      name: file.name || facts.fname,
      extension: file.extension || facts.extension,
      digest: file.digest || file.md5 || facts.digest,
      length: file.length || facts.length,
      extData: file.extData,
      ctime: file.ctime || facts.ctime,
      mtime: file.mtime || facts.mtime,
    });
    await store.saveFile(file.path, row);
    await database.saveFile(row);
    // Only the table stores numbers as texts.
    const saved = { ...row, length: Number(row.length), ctime: Number(row.ctime), mtime: Number(row.mtime) };
    return file.position ? { ...saved, position: file.position } : saved;
  } finally {
    release();
  }
};

/**
 * Stores files in order. If a thumbnail cannot be stored, only the thumbnail is missing. Pass the `engine` of the project
 * to which the files belong if the user may have opened another one since.
 */
export const saveAppFiles = (files: AppFile[], moduleCode = appModule, fileSource = 'app', engine = fileEngine()) =>
  Promise.all(
    files.map(async (file) => {
      const { name, thumbnailPath, userKey = '' } = file;
      const key = `${userKey}${randomKey()}`;
      const owner = { moduleCode, fileSource };
      const extension = file.extension || name.slice(name.lastIndexOf('.') + 1);
      const saved = await saveOneAppFile({ ...file, extension }, key, owner, engine);
      if (!thumbnailPath) return saved;
      const picture = { path: thumbnailPath, name: '', extension: 'png' };
      await saveOneAppFile(picture, `${key}_s`, owner, engine).catch((error) => logError('saveAppFiles error', error));
      return saved;
    }),
  );
