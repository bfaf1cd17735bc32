/*
 * Draws one transfer as a row with two separate press areas: the file on the left opens the
 * document, and the state on the right stops or restarts the transfer. Both actions come from the
 * parent, so the row itself changes nothing. Once the transfer is finished, the state button
 * disappears and the target of the file takes its place in the line of facts.
 */
import { Image, Pressable, StyleSheet, View } from 'react-native';
import { formatDataSize, formatUnixtimestamp } from '#/core/constants/formats';
import { t } from '#/core/i18n';
import { AppTheme } from '#/core/theme';
import { color, font } from '#/core/tokens';
import { type FileTaskItem, isFinished, TASK_ITEM_STATUS } from '#/offline/documentTransfers';
import { AppText } from '#/widgets/AppText';
import { fileIcon } from '#/widgets/documents/fileIcon';
import { TransferState } from './TransferState';

interface Props {
  item: FileTaskItem;
  /**
   * Without it, the file area is disabled and has no button role, so screen readers don't announce
   * an action that does nothing.
   */
  onPress?: () => void;
  /**
   * Called only for unfinished transfers, because the state button isn't rendered for the others.
   */
  onChangeState: () => void;
}

/** A transfer with its file, its target and its progress. */
export function TransferRow({ item, onPress, onChangeState }: Props) {
  const { name, type, size, updateTime, folderName, taskState, error } = item;
  const isDownload = type === 'download';
  // Size and time are shown in each state. A finished upload puts its folder name before them, and
  // a finished download puts the fixed name of the download manager there.
  const facts = `${formatDataSize(size)} ${formatUnixtimestamp(updateTime)}`;
  const isDone = isFinished(item);
  // The error text needs both checks. The state check hides a message that is still set on an item
  // that is no longer failed, and "!!" keeps an empty string from being rendered directly in a
  // View, which React Native doesn't allow.
  return (
    <View style={styles.row}>
      <Pressable
        role={onPress && 'button'}
        disabled={!onPress}
        style={({ pressed }) => [styles.file, pressed && styles.pressed]}
        onPress={onPress}
      >
        <Image source={fileIcon(name)} style={styles.icon} />
        <View style={styles.texts}>
          <AppText style={styles.name} numberOfLines={1}>
            {name}
          </AppText>
          <AppText style={styles.facts} numberOfLines={1}>
            {isDone && t(isDownload ? '下载到：' : '上传到：')}
            {isDone && (
              <AppText style={[styles.facts, { color: AppTheme.labelTextActionColor }]}>
                {isDownload ? t('下载管理') : folderName}{' '}
              </AppText>
            )}
            {facts}
          </AppText>
          {taskState === TASK_ITEM_STATUS.failed && !!error && (
            <AppText style={styles.error} numberOfLines={2}>
              {error}
            </AppText>
          )}
        </View>
      </Pressable>
      {!isDone && <TransferState item={item} onPress={onChangeState} />}
    </View>
  );
}

/**
 * The file area takes the remaining width, so that long names are cut off after one line and don't
 * push the state button out of the row.
 */
const styles = StyleSheet.create({
  row: {
    minHeight: 60,
    flexDirection: 'row',
    alignItems: 'center',
    gap: 8,
    paddingHorizontal: 10,
    borderTopWidth: 1,
    borderColor: color.page,
    backgroundColor: color.white,
  },
  file: { flex: 1, minHeight: 56, flexDirection: 'row', alignItems: 'center', gap: 12 },
  pressed: { opacity: 0.5 },
  icon: { width: 42, height: 42 },
  texts: { flex: 1 },
  name: { color: color.text, fontSize: 15 },
  facts: { color: color.textSecond, fontSize: font.tag },
  error: { color: color.errorText, fontSize: font.tag },
});
