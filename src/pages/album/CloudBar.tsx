/*
 * Tells the user how many photos still have to be uploaded, starts the upload and follows its
 * progress. `run` decides what is drawn: the progress while it is set, otherwise the count of
 * `unsent` with a button, or nothing. A press sets `run` at once, and later each `taskStateUpdate`
 * event recalculates it from the stored tasks. When no task is open any more, `run` is cleared and
 * `onSent` is called; the new `photos` from the parent then make the bar look for unsent ones
 * again.
 */
import { useEffect, useState } from 'react';
import { StyleSheet, View } from 'react-native';
import { t } from '#/core/i18n';
import { logError } from '#/core/log';
import { AppTheme } from '#/core/theme';
import { color, font, size } from '#/core/tokens';
import { albumFiles } from '#/media/ownAlbum';
import { OfflineManager2 } from '#/offline/fileTasks';
import { on } from '#/platform/events';
import { useLatest } from '#/platform/useLatest';
import { AppText } from '#/widgets/AppText';
import { Toast } from '#/widgets/overlay/Toast';
import { TouchTarget } from '#/widgets/TouchTarget';
import { findUnsent, loadOwnPhotos, type OwnPhoto, sendToCloud } from './ownAlbum';
import { galleryTexts } from './texts';

interface Props {
  photos: readonly OwnPhoto[];
  /** Called when photos were sent. They have to be loaded again, since their state has changed. */
  onSent: () => void;
}

/** The album's photos whose upload is open, and those whose upload has ever failed. */
const loadTasks = async () => {
  // The query narrows by file source alone, so tasks of other modules are filtered out afterwards.
  const { data } = await OfflineManager2.queryTasks({ fileSource: albumFiles.fileSource });
  const own = data.filter(({ moduleCode }) => moduleCode === albumFiles.moduleCode);
  const keys = (...states: string[]) => own.filter(({ state }) => states.includes(state)).map(({ userKey }) => userKey);
  return { open: keys('waiting', 'running'), failed: keys('failed') };
};

/** Whether the project's album lacks any of these photos. One may have arrived although the server's reply was lost. */
const lacksAny = async (keys: ReadonlySet<string>): Promise<boolean> => {
  try {
    return (await findUnsent(await loadOwnPhotos())).some(({ file }) => keys.has(file.userKey));
  } catch {
    // If the album can't be checked, the failed photos count as lacking, so the user is warned
    // rather than left uninformed.
    return true;
  }
};

/** Photos that are uploaded together, and the number of those still open. */
interface Run {
  /**
   * This set keeps the photos that are already finished, as it is the total of the progress. With
   * 5 photos in the set and 2 open, the bar shows 3/5.
   */
  photos: ReadonlySet<string>;
  open: number;
}

/** Shows how many photos the project's album lacks, and uploads them. */
export function CloudBar({ photos, onSent }: Props) {
  const [unsent, setUnsent] = useState<readonly OwnPhoto[]>([]);
  const [run, setRun] = useState<Run>();
  // The effect that follows the tasks runs once per mount, so its closure would keep the `run` and
  // `onSent` of the first render. It reads the current ones through this ref.
  const latest = useLatest({ run, onSent });

  useEffect(() => {
    // Cleared when `photos` changes or the bar goes away, so that a slow answer for an earlier
    // list can't replace a newer one.
    let shown = true;
    findUnsent(photos).then(
      (found) => shown && setUnsent(found),
      (error) => {
        // Without a network nothing can be uploaded, so show nothing.
        logError('appCloudAlbum/queryAll失败：', error);
        if (shown) setUnsent([]);
      },
    );
    return () => {
      shown = false;
    };
  }, [photos]);

  useEffect(() => {
    let shown = true;
    const follow = async () => {
      const { open, failed } = await loadTasks();
      if (!shown) return;
      const { run: before, onSent: notify } = latest.current;
      // Open keys are merged into the earlier set, so the total doesn't shrink as uploads finish.
      // With a, b and c before and b and c open now, the bar shows 1/3; if d joins them, it shows
      // 1/4.
      if (open.length) setRun({ photos: new Set([...(before?.photos ?? []), ...open]), open: open.length });
      else if (before) {
        setRun(undefined);
        // The failed tasks can include those of earlier uploads, so only keys that belong to this
        // run count.
        const lost = new Set(failed.filter((key) => before.photos.has(key)));
        if (lost.size && (await lacksAny(lost))) Toast.info(t('部分照片同步失败，请稍后重试'));
        notify();
      }
    };
    const check = () => void follow().catch((error) => logError('photos on their way', error));
    // Checks once without waiting for an event, so uploads that were already open when the bar
    // appeared are shown too.
    check();
    const stop = on('taskStateUpdate', check);
    return () => {
      shown = false;
      stop();
    };
  }, []);

  const send = async () => {
    // Set before the upload starts, so the button gives way to the progress at once: 4 unsent
    // photos show 0/4.
    setRun({ photos: new Set(unsent.map(({ file }) => file.userKey)), open: unsent.length });
    try {
      await sendToCloud(unsent);
    } catch (error) {
      logError('photos for the cloud', error);
      // Without a run the count and the button come back. `unsent` is untouched, so another press
      // sends the same photos.
      setRun(undefined);
      Toast.fail(t('同步失败，请稍后重试'));
    }
  };
  if (run) {
    const progress = `${run.photos.size - run.open}/${run.photos.size}`;
    return (
      <View style={styles.bar}>
        <AppText role="status" style={styles.text}>
          {galleryTexts.GALLERY_CLOUD_TITLE_PROGRESS(progress)}
        </AppText>
      </View>
    );
  }
  if (!unsent.length) return null;
  return (
    <View style={styles.bar}>
      <AppText style={styles.text}>{galleryTexts.GALLERY_CLOUD_LOCAL_COUNT(unsent.length)}</AppText>
      <TouchTarget reach={8} role="button" style={styles.button} onPress={() => void send()}>
        <AppText style={[styles.text, styles.strong, { color: AppTheme.labelTextActionColor }]}>
          {t('点此同步')}
        </AppText>
      </TouchTarget>
    </View>
  );
}

const styles = StyleSheet.create({
  bar: {
    flexDirection: 'row',
    alignItems: 'center',
    justifyContent: 'center',
    minHeight: size.target,
    paddingHorizontal: 12,
    backgroundColor: color.white,
    borderBottomWidth: 1,
    borderColor: color.lineDay,
  },
  button: { minHeight: size.target, justifyContent: 'center' },
  text: { fontSize: font.body, color: color.text },
  strong: { fontWeight: 'bold' },
});
