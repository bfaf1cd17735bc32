/*
 * Finds the unpacked folder of a web package on the device, or downloads and unpacks the package
 * first. The version is settled before anything else, because it is part of the key under which
 * the folder and the server's tag are stored. Folder and tag are then checked side by side, and a
 * download follows if one of them does not fit or the caller insists. Calls with equal arguments
 * share one promise in `loading`, and downloads with the same key share the one in `current`.
 */
import { processUrlParams } from '#/core/constants';
import { t } from '#/core/i18n';
import { logError } from '#/core/log';
import { getModuleH5PackageVersion } from '#/services/webPackage';
import { Toast } from '#/widgets/overlay/Toast';
import { type FileEngine, fileEngine } from '../fileTasks/engine';
import { TaskProgressToastContent } from '../fileTasks/TaskProgressToastContent';
import { createTask } from '../fileTasks/tasks/FileTaskFactory';
import type { OfflineFileTask } from '../fileTasks/tasks/OfflineFileTask';
import { LocalDataCache } from '../mode';
import { currentTag, findWhole, isStoredTag, noteWhole } from './freshness';
import type { WebPackage } from './packageOptions';

const baseOf = ({ baseUrl = '{host}/app-md/download' }: WebPackage) => baseUrl;

const versionOf = async (options: WebPackage, { store }: FileEngine): Promise<string> => {
  const { packageName, versionFile, version = 'latest' } = options;
  if (!versionFile) return version;
  const kept = { fileSource: 'h5', userKey: `${packageName}-version`, extension: 'json', shareLevel: 2 } as const;
  // If no version comes back, the one in the options is used, so `demo` without any version
  // becomes `demo_latest`.
  return (await getModuleH5PackageVersion(baseOf(options), versionFile, store.downloadFilePath(kept))) ?? version;
};

/** One package at a time. */
let current: { key: string; task: OfflineFileTask; done: Promise<void> } | undefined;

/**
 * A total of 0 still counts as downloading, as does 40 of 100. At 100 of 100 the text changes to
 * unpacking.
 */
const progressText = (done: number, total: number) => (!total || done < total ? t('资源下载中') : t('资源解压缩中'));

const run = async (task: OfflineFileTask): Promise<void> => {
  Toast.loading(<TaskProgressToastContent taskId={task.state.id} text={progressText} />, 0);
  await task.safeRun((error) => {
    // A replaced task may end after its successor has started. By then `current` and the toast
    // belong to the new one, so they must stay.
    if (current?.task === task) {
      current = undefined;
      Toast.hide();
    }
    if (error) throw error;
  });
};

/** Whoever asks for the package that is on its way waits for it; another one takes its place. */
const download = (key: string, make: () => OfflineFileTask): Promise<void> => {
  if (current?.key === key) return current.done;
  current?.task.stopTask();
  const task = make();
  const done = run(task);
  current = { key, task, done };
  return done;
};

const load = async (options: WebPackage, force: boolean): Promise<string | null> => {
  const engine = fileEngine();
  await engine.ready();
  const { packageName, extension = 'zip', objectId, noCache } = options;
  const version = await versionOf(options, engine);
  const key = `${packageName}_${version}`;
  const file = { fileSource: 'h5', userKey: key, shareLevel: 2 } as const;
  const url = processUrlParams(`${baseOf(options)}/${key}.${extension}`);

  const [folder, tag] = await Promise.all([findWhole(engine, file), objectId ? undefined : currentTag(url)]);
  // No tag counts as unchanged, so a whole folder opens without the server. With an `objectId` no
  // tag is asked for at all.
  const isNew = tag !== undefined && !isStoredTag(key, tag);
  if (folder && !isNew && !noCache && !force) return folder;

  const extData = { extension, version, packageName, shareLevel: 2, noCache: true, needUnzip: true };
  const make = () =>
    createTask(engine, {
      name: `${key}.${extension}`,
      userKey: key,
      moduleCode: '_H5_Offline_Package_For_Mobile',
      fileSource: 'h5',
      needSaveTask: false,
      taskType: objectId ? 'PfoDownloadTask' : 'H5DownloadTask',
      extData: { ...extData, ...(objectId ? { objectId } : { url }) },
    }) as OfflineFileTask;
  try {
    await download(key, make);
  } catch (error) {
    // A forced load rejects even if a folder exists, because the caller asked for a new copy.
    if (!folder || force) throw error;
    logError('web package', error instanceof Error ? error.message : error);
    return folder;
  }
  const fresh = await engine.store.find(file);
  if (fresh) await noteWhole(fresh);
  // This tag was read before the download. If the package changed in between, the next call sees a
  // different tag and downloads again.
  if (tag) LocalDataCache.setData(key, tag);
  return fresh;
};

const loading = new Map<string, Promise<string | null>>();

/**
 * The folder of a web package, which is downloaded when it is missing, damaged or no longer the server's. Where the new
 * one does not arrive, the one that is there still opens. Who asks twice gets one answer.
 */
export const loadPackage = (options: WebPackage, force = false): Promise<string | null> => {
  const name = JSON.stringify([options, force]);
  const answer = loading.get(name) ?? load(options, force).finally(() => loading.delete(name));
  loading.set(name, answer);
  return answer;
};
