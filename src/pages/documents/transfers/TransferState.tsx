/*
 * Shows the state of an unfinished transfer as a button. A running transfer gets a ring that
 * follows the progress events, and the others get a still icon. The press goes to the parent,
 * while the label for screen readers joins the possible action, the file name and the state,
 * because the icons alone say nothing to them.
 */
import { Image, type ImageStyle, StyleSheet, View } from 'react-native';
import { t } from '#/core/i18n';
import { AppTheme } from '#/core/theme';
import { color, size } from '#/core/tokens';
import { type FileTaskItem, isRunning, isWaiting, TASK_ITEM_STATUS, toShowStatus } from '#/offline/documentTransfers';
import { loadIcon } from '#/widgets/icons/icons';
import { CircleProgressView } from '#/widgets/progress/CircleProgressView';
import { TouchTarget } from '#/widgets/TouchTarget';
import { useProgress } from './useProgress';

interface Props {
  item: FileTaskItem;
  onPress: () => void;
}

/**
 * Tints only the icon of a failed transfer. The other icons keep their own colours.
 */
const red: ImageStyle = { tintColor: color.badge };

/**
 * This is a component of its own so that useProgress subscribes only while a transfer is running.
 * A total of 0 is replaced by 100, which gives the ring a usable scale until the size is known.
 */
function Ring({ item }: { item: FileTaskItem }) {
  const { progress, total } = useProgress(item);
  return (
    <CircleProgressView
      progress={progress}
      totalNum={total || 100}
      raduis={14}
      progressWidth={2}
      baseProgressWidth={1}
      progressColor={AppTheme.primaryColor}
      progressBaseColor="#E6E6E6"
    >
      <View style={styles.middle}>
        <Image source={loadIcon('icon_doc_run')} style={styles.run} />
      </View>
    </CircleProgressView>
  );
}

/** The progress of a transfer. A press stops or restarts it. */
export function TransferState({ item, onPress }: Props) {
  const isFailed = item.taskState === TASK_ITEM_STATUS.failed;
  // Failure is checked first, then waiting, and what is left counts as paused. The value doesn't
  // matter for a running transfer, since the ring replaces the icon.
  const icon = isFailed ? 'icon_doc_failed' : isWaiting(item) ? 'icon_doc_waiting' : 'icon_doc_pending';
  // Waiting transfers can be stopped just like running ones. Failed and paused ones are started.
  const action = isRunning(item) || isWaiting(item) ? t('停止') : t('开始');
  return (
    <TouchTarget
      reach={2}
      role="button"
      aria-label={`${action} ${item.name} ${toShowStatus(item.taskState)}`}
      style={styles.button}
      onPress={onPress}
    >
      {isRunning(item) ? (
        <Ring item={item} />
      ) : (
        <Image source={loadIcon(icon)} style={[styles.icon, isFailed && red]} />
      )}
    </TouchTarget>
  );
}

const styles = StyleSheet.create({
  button: { width: size.target, height: size.target, alignItems: 'center', justifyContent: 'center' },
  icon: { width: 28, height: 28 },
  middle: { flex: 1, alignItems: 'center', justifyContent: 'center' },
  run: { width: 10, height: 10 },
});
