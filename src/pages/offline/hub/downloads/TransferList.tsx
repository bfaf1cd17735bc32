/*
 * Lists the running transfers with their progress and lets the user pause, resume or cancel them.
 * Rows come from loadTransfers, and each transfer brings its own start, pause and cancel
 * functions, so the list needs no knowledge of its kind beyond the icon. Two signals keep it
 * current: transferTopics load the records again, and 'transProcessView' events raise a counter
 * that is passed to the list as its marker. Ticks select the transfers for the cancel button in
 * the bottom bar.
 */
import { useEffect, useReducer, useState } from 'react';
import { Image, Pressable, StyleSheet, View } from 'react-native';
import { t } from '#/core/i18n';
import { logError } from '#/core/log';
import { color, font, inColumn, size, space } from '#/core/tokens';
import { on } from '#/platform/events';
import { ChooserBar } from '#/records/lists/ChooserBar';
import { AppText } from '#/widgets/AppText';
import { CheckIcon } from '#/widgets/icons/CheckIcon';
import { loadIcon } from '#/widgets/icons/icons';
import { RecordList } from '#/widgets/lists/RecordList';
import { useRecords } from '#/widgets/lists/useRecords';
import { useTicks } from '#/widgets/lists/useTicks';
import { NoDataView } from '#/widgets/NoDataView';
import { Toast } from '#/widgets/overlay/Toast';
import { CircleProgressBar } from '#/widgets/progress/CircleProgressBar';
import { loadTransfers, type Transfer, transferTopics } from './transfers';

/**
 * Partial, because a kind may have no entry here. The row then falls back to the general offline
 * icon.
 */
const icons: Partial<Record<Transfer['kind'], string>> = {
  measurement: 'icon_main_measurement',
  model: 'icon_main_model',
  blueprint: 'icon_main_drawing',
};

/**
 * Runs an action whose promise nobody awaits. A rejection is logged and shown with its own
 * message, or with a general text if it has none.
 */
const attempt = (change: () => Promise<unknown>): void =>
  void change().catch((error) => {
    logError('a download', error);
    Toast.fail((error instanceof Error && error.message) || t('操作失败'));
  });

interface RowProps {
  transfer: Transfer;
  isTicked: boolean;
  onTick: () => void;
}

/**
 * Pausing and resuming go through attempt, so a failure ends in a toast and the row stays usable.
 */
function TransferRow({ transfer, isTicked, onTick }: RowProps) {
  const { kind, title, subTitle, progress, total, problem, start, pause } = transfer;
  return (
    <View style={styles.row}>
      <Pressable role="checkbox" aria-checked={isTicked} aria-label={title} style={styles.tick} onPress={onTick}>
        <CheckIcon selected={isTicked} />
      </Pressable>
      <Image source={loadIcon(icons[kind] ?? 'icon_setting_offline_list')} style={styles.icon} />
      <View style={styles.texts}>
        <AppText numberOfLines={1} ellipsizeMode="middle" style={styles.title}>
          {title}
        </AppText>
        {!!subTitle && (
          <AppText numberOfLines={1} ellipsizeMode="middle" style={styles.note}>
            {subTitle}
          </AppText>
        )}
        {!!problem && <AppText style={[styles.note, { color: color.errorText }]}>{problem}</AppText>}
      </View>
      <CircleProgressBar
        name={title}
        progress={progress}
        totalNum={total}
        startDownload={() => attempt(start)}
        stopDownload={() => attempt(pause)}
      />
    </View>
  );
}

/** Renders the list again while packages are being downloaded. */
const useBytes = () => {
  // The reducer ignores the event's content and adds one, so each event gives a new number and
  // thereby a new render.
  const [count, redraw] = useReducer((before: number) => before + 1, 0);
  // The result of on is returned to React as the cleanup of the effect. The empty dependency list
  // subscribes once per mount.
  useEffect(() => on('transProcessView', redraw), []);
  return count;
};

/** The current downloads, which the user can pause, resume or cancel. */
export function TransferList() {
  const bytes = useBytes();
  const list = useRecords({ load: loadTransfers, query: null, reloadOn: transferTopics, marker: bytes });
  const ticks = useTicks<Transfer>();
  const [isCancelling, setIsCancelling] = useState(false);
  // Filtered from the present records, so a ticked transfer that has left the list is neither
  // counted nor cancelled.
  const ticked = list.records.filter(ticks.has);
  // The first test matters for an empty list, where 0 === 0 would otherwise count as everything
  // ticked.
  const isAll = ticked.length > 0 && ticked.length === list.records.length;
  const cancel = async () => {
    setIsCancelling(true);
    Toast.loading(t('取消中...'), 30);
    try {
      // Cancels one after another. If the second of three fails, the first stays cancelled and the
      // third is not tried. The loop uses the selection from the render in which the button was
      // pressed, so later ticks do not join it.
      for (const transfer of ticked) await transfer.cancel();
      Toast.hide();
    } catch (error) {
      logError('cancelling a download', error);
      Toast.fail(t('操作失败'));
    }
    // Reached after success and failure, since the catch does not throw again. It makes the cancel
    // button usable once more.
    setIsCancelling(false);
  };
  return (
    <View style={styles.page}>
      <RecordList
        list={list}
        renderRow={({ item }) => (
          <TransferRow transfer={item} isTicked={ticks.has(item)} onTick={() => ticks.toggle(item)} />
        )}
        empty={<NoDataView type={NoDataView.TYPE_NO_DATA_CACHE} />}
        contentStyle={inColumn.reading}
      />
      {list.records.length > 0 && (
        <ChooserBar
          isAll={isAll}
          onAll={() => ticks.set(isAll ? [] : list.records)}
          actions={[{ text: t('取消'), isOff: !ticked.length || isCancelling, onPress: () => void cancel() }]}
        />
      )}
    </View>
  );
}

const styles = StyleSheet.create({
  page: { flex: 1 },
  row: {
    minHeight: size.row,
    flexDirection: 'row',
    alignItems: 'center',
    gap: space.target,
    paddingVertical: 6,
    backgroundColor: color.white,
    borderBottomWidth: 1,
    borderColor: color.line,
  },
  tick: { width: size.target + 4, height: size.target, alignItems: 'center', justifyContent: 'center' },
  icon: { width: 32, height: 32 },
  texts: { flex: 1, gap: 2 },
  title: { color: color.text, fontSize: font.value },
  note: { color: color.textSecond, fontSize: font.body },
});
