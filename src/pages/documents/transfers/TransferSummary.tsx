/*
 * Shows the progress of one transfer as a bar with sizes, a state and a cancel button. The parts
 * build on each other: TransferSummary picks the running item from the list, TransferProgress
 * connects an item to the progress events and the queue, and FileProgress only draws the values it
 * gets. That split lets FileProgress serve for progress that doesn't come from the queue.
 */
import { Image, StyleSheet, View } from 'react-native';
import { formatDataSize } from '#/core/constants/formats';
import { t } from '#/core/i18n';
import { color, font, inColumn, size } from '#/core/tokens';
import { type FileTaskItem, fileTask, isRunning, isWaiting, toShowStatus } from '#/offline/documentTransfers';
import { useReachesServer } from '#/transport/network/connection';
import { AppText } from '#/widgets/AppText';
import { loadIcon } from '#/widgets/icons/icons';
import { UploadingProcessView } from '#/widgets/progress/UploadingProcessView';
import { TouchTarget } from '#/widgets/TouchTarget';
import { useProgress } from './useProgress';

interface ProgressProps {
  name: string;
  progress: number;
  /** 0 if unknown. */
  total: number;
  /** Name of the current state. */
  state: string;
  /**
   * Called at once on a press. FileProgress asks for no confirmation.
   */
  onCancel: () => void;
}

/** The progress of a file, with a button to cancel the transfer. */
export function FileProgress({ name, progress, total, state, onCancel }: ProgressProps) {
  // The percentage is rounded down, so 100 appears only when everything has been transferred: 999
  // of 1000 bytes give 99. An unknown total gives 0, which avoids a division by zero.
  return (
    <View style={styles.progress}>
      <View style={styles.texts}>
        <UploadingProcessView height={10} progress={total ? Math.floor((100 * progress) / total) : 0} />
        <View style={styles.line}>
          <AppText style={styles.facts}>{`${formatDataSize(progress)}/${formatDataSize(total)}`}</AppText>
          <AppText style={styles.facts}>{state}</AppText>
        </View>
      </View>
      <TouchTarget reach={2} role="button" aria-label={`${t('取消')} ${name}`} style={styles.cancel} onPress={onCancel}>
        <View style={styles.cross}>
          <Image source={loadIcon('icon_category_item_close')} style={styles.icon} tintColor={color.white} />
        </View>
      </TouchTarget>
    </View>
  );
}

/** The progress of a queued transfer. */
export function TransferProgress({ item }: { item: FileTaskItem }) {
  // The second argument sets cancelling apart from the plain changeState(item) with which the list
  // stops or restarts a transfer.
  const cancel = () => void fileTask().changeState(item, true);
  // The hook must stay on the left of "&&". On the right it would be skipped for items that aren't
  // waiting, and React needs the same hooks in each render.
  const waitsForNetwork = !useReachesServer() && isWaiting(item);
  // A waiting transfer without a connection names the network as the reason. In all other cases
  // the state of the task is shown.
  const state = waitsForNetwork ? t('等待网络') : toShowStatus(item.taskState);
  return <FileProgress {...useProgress(item)} {...{ state }} name={item.name} onCancel={cancel} />;
}

/** The number of open transfers and the running one, above the list. Hidden if nothing is running. */
export function TransferSummary({ items }: { items: readonly FileTaskItem[] }) {
  // If several transfers are running, only the first one in the list is shown in detail.
  const running = items.find(isRunning);
  if (!running) return null;
  // Running and waiting transfers count, failed and paused ones don't. One running, two waiting
  // and one failed transfer give 3. Those that wait for Wi-Fi are included here.
  const count = items.filter((item) => isRunning(item) || isWaiting(item)).length;
  // The key is needed because useProgress takes the values of an item only when it is mounted.
  // Without it, the next running transfer would begin with the numbers of the previous one.
  return (
    <View style={styles.box}>
      <AppText style={styles.title}>{t('剩余{{count}}项目  进行中', { count })}</AppText>
      <TransferProgress key={running.randomKey} item={running} />
    </View>
  );
}

const styles = StyleSheet.create({
  box: { ...inColumn.form, padding: 10, gap: 8, backgroundColor: color.white },
  title: { fontSize: font.value, color: color.textSecond },
  progress: { width: '100%', flexDirection: 'row', alignItems: 'center' },
  texts: { flex: 1, gap: 4 },
  line: { flexDirection: 'row', justifyContent: 'space-between' },
  facts: { fontSize: 12, color: color.textSecond },
  cancel: { width: size.target, height: size.target, alignItems: 'center', justifyContent: 'center' },
  cross: {
    width: 20,
    height: 20,
    borderRadius: 10,
    alignItems: 'center',
    justifyContent: 'center',
    backgroundColor: color.badge,
  },
  icon: { width: 9, height: 9 },
});
