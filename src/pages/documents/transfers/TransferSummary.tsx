import { StyleSheet, View } from 'react-native';
import { formatDataSize } from '#/core/constants/formats';
import { t } from '#/core/i18n';
import { color, font, inColumn } from '#/core/tokens';
import { type FileTaskItem, isRunning } from '#/offline/documentTransfers';
import { AppText } from '#/widgets/AppText';
import { UploadingProcessView } from '#/widgets/progress/UploadingProcessView';
import { useProgress } from './useProgress';

/** How far one transfer has come, as a bar with the bytes below it. */
export function TransferProgress({ item }: { item: FileTaskItem }) {
  const { progress, total } = useProgress(item);
  return (
    <View style={styles.progress}>
      <UploadingProcessView height={10} progress={total ? Math.floor((100 * progress) / total) : 0} />
      <View style={styles.line}>
        <AppText style={styles.facts}>{`${formatDataSize(progress)}/${formatDataSize(total)}`}</AppText>
        <AppText style={styles.facts}>{t(item.type === 'upload' ? '上传中' : '下载中')}</AppText>
      </View>
    </View>
  );
}

/** What is still to be done, above the list of transfers; nothing while nothing runs. */
export function TransferSummary({ items }: { items: readonly FileTaskItem[] }) {
  const running = items.find(isRunning);
  if (!running) return null;
  return (
    <View style={styles.box}>
      <AppText style={styles.title}>{t('剩余{{count}}项目  进行中', { count: items.length })}</AppText>
      <TransferProgress key={running.randomKey} item={running} />
    </View>
  );
}

const styles = StyleSheet.create({
  box: { ...inColumn.form, padding: 10, gap: 8, backgroundColor: color.white },
  title: { fontSize: font.value, color: color.textSecond },
  progress: { width: '100%', gap: 4 },
  line: { flexDirection: 'row', justifyContent: 'space-between' },
  facts: { fontSize: 12, color: color.textSecond },
});
