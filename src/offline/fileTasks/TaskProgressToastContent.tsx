import { useEffect, useState } from 'react';
import { StyleSheet, View } from 'react-native';
import { t } from '#/core/i18n';
import { color, font } from '#/core/tokens';
import { subscribe } from '#/platform/events';
import { AppText } from '#/widgets/AppText';

interface Props {
  taskId: string;
  /** The line above the percentage. It may depend on the transferred bytes and on all bytes. */
  text?: string | ((progress: number, length: number) => string);
}

/** One decimal, rounded down. Empty when everything is done. */
const percentage = (progress: number, length: number): string => {
  if (!length) return '0%';
  return progress < length ? `${Math.floor((1000 * progress) / length) / 10}%` : '';
};

/** The content of a toast while a file task runs. */
export function TaskProgressToastContent({ taskId, text = t('处理中') }: Props) {
  const [{ progress, length }, setState] = useState({ progress: 0, length: 0 });
  useEffect(
    () =>
      subscribe('taskProcessUpdate', (update) => {
        if (update.id === taskId) setState(update);
      }),
    [taskId],
  );
  return (
    <View style={styles.lines}>
      <AppText style={styles.text}>{typeof text === 'function' ? text(progress, length) : text}</AppText>
      <AppText style={styles.text}>{percentage(progress, length)}</AppText>
    </View>
  );
}

const styles = StyleSheet.create({
  lines: { alignItems: 'center' },
  text: { color: color.white, fontSize: font.body },
});
