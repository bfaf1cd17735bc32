/*
 * Finds the folder of an unpacked web package, and downloads the package first if the device has
 * no current copy. `load` settles the version, compares the copy on the device with the server's
 * tag, and hands over to `download` only if they differ or the caller insists. Two shared
 * variables prevent double work: `loading` joins identical requests, and `current` holds the
 * single running download. The new version is recorded only after its download has succeeded, so a
 * failure leaves the previous one usable.
 */
import { processUrlParams } from '#/core/constants';
import { t } from '#/core/i18n';
import { logError } from '#/core/log';
import { getModuleH5PackageVersion } from '#/services/webPackage';
import { Toast } from '#/widgets/overlay/Toast';
import { type FileEngine, fileEngine } from '../engine';
import { TaskProgressToastContent } from '../TaskProgressToastContent';
import { createTask } from '../tasks/FileTaskFactory';
import type { OfflineFileTask } from '../tasks/OfflineFileTask';
import type { WebPackage } from './packageOptions';
import { currentTag, findUnpacked, makeCurrent } from './unpackedVersion';

const baseOf = ({ baseUrl = '{host}/app-md/download' }: WebPackage) => baseUrl;

const versionOf = async (options: WebPackage, { store }: FileEngine): Promise<string> => {
  const { packageName, versionFile, version = 'latest' } = options;
  if (!versionFile) return version;
  const kept = { fileSource: 'h5', userKey: `${packageName}-version`, extension: 'json', shareLevel: 2 } as const;
  return (await getModuleH5PackageVersion(baseOf(options), versionFile, store.downloadFilePath(kept))) ?? version;
};

/** Only one package is downloaded at a time. */
let current: { key: string; task: OfflineFileTask; done: Promise<void> } | undefined;

/**
 * An unknown total counts as downloading. With 40 of 100 the text is about the download, with 100
 * of 100 about unpacking.
 */
const progressText = (done: number, total: number) => (!total || done < total ? t('资源下载中') : t('资源解压缩中'));

const run = async (task: OfflineFileTask): Promise<void> => {
  Toast.loading(<TaskProgressToastContent taskId={task.state.id} text={progressText} />, 0);
  await task.safeRun((error) => {
    // A task that was replaced also ends here. It must not clear the entry of its successor or
    // hide the successor's toast.
    if (current?.task === task) {
      current = undefined;
      Toast.hide();
    }
    if (error) throw error;
  });
};

/** Another request for the same package waits for the running download. A different package replaces it. */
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
  const url = processUrlParams(`${baseOf(options)}/${key}.${extension}`);

  const [whole, tag] = await Promise.all([findUnpacked(engine.store, packageName), objectId ?? currentTag(url)]);
  // Without an answer from the server, any intact version will do, even one with another key. An
  // empty tag leaves only the key to compare. Otherwise both must match: `demo_1` is outdated once
  // the version is 2, and also if version 2 has a new tag.
  const isCurrent = tag === undefined || (whole?.key === key && (!tag || whole.tag === tag));
  if (whole && isCurrent && !noCache && !force) return whole.folder;

  // `h5`, the share level and the user key must match those in `unpackedVersion`, or `makeCurrent`
  // does not find the unpacked folder.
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
    // A forced load must not pass off the old copy as a fresh one, so it fails instead.
    if (!whole || force) throw error;
    logError('web package', error instanceof Error ? error.message : error);
    // The note still names the old version, so the next call compares again and retries.
    return whole.folder;
  }
  return makeCurrent(engine.store, packageName, key, tag);
};

const loading = new Map<string, Promise<string | null>>();

/**
 * The folder of a web package. The package is downloaded if it is missing, damaged or outdated. Until a new version is
 * complete, the previous one is used. The same request during a download gets the same result.
 */
export const loadPackage = (options: WebPackage, force = false): Promise<string | null> => {
  const name = JSON.stringify([options, force]);
  // The entry is removed after a failure, too, so a later call starts afresh.
  const answer = loading.get(name) ?? load(options, force).finally(() => loading.delete(name));
  loading.set(name, answer);
  return answer;
};
