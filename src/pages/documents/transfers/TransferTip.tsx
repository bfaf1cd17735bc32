import { useEffect, useRef, useState } from 'react';
import { Animated, StyleSheet, View } from 'react-native';
import { t } from '#/core/i18n';
import { color, font, stateTag } from '#/core/tokens';
import { type FileTaskItem, fileTask, TASK_ITEM_STATUS } from '#/offline/documentTransfers';
import { on } from '#/platform/events';
import { AppText } from '#/widgets/AppText';

const { finished, failed } = TASK_ITEM_STATUS;

const tipOf = ({ type, taskState, name }: FileTaskItem): string => {
  const isDone = taskState === finished;
  const ending = type === 'download' ? t(isDone ? '下载完成' : '下载失败') : t(isDone ? '上传完成' : '上传失败');
  return `${ending} ${name}`;
};

const height = 26;

interface Props {
  /** For folders, in which successful uploads appear anyway. */
  onlyFailures?: boolean;
}

/** A notice that slides down over the list for a moment when a transfer has ended. */
export function TransferTip({ onlyFailures }: Props) {
  const [{ text, ground }, setTip] = useState({ text: '', ground: '' });
  const offset = useRef(new Animated.Value(-height)).current;
  useEffect(() => {
    const move = (toValue: number) => Animated.timing(offset, { toValue, duration: 500, useNativeDriver: false });
    let way: Animated.CompositeAnimation | undefined;
    return on('transUpdate', (key, _failed, started) => {
      // Packages of drawings and models are in another queue, so no item is found for them.
      const item = key ? fileTask().findTaskItem(key) : undefined;
      if (started || !item || (item.taskState !== finished && item.taskState !== failed)) return;
      if (onlyFailures && item.taskState === finished) return;
      setTip({ text: tipOf(item), ground: stateTag[item.taskState === finished ? 'done' : 'act'].text });
      way?.stop();
      way = Animated.sequence([move(6), Animated.delay(2000), move(-height)]);
      way.start(({ finished: isOver }) => isOver && setTip({ text: '', ground: '' }));
    });
  }, [offset, onlyFailures]);
  return (
    <View role="status" style={styles.frame}>
      {text !== '' && (
        <Animated.View style={[styles.tip, { backgroundColor: ground, transform: [{ translateY: offset }] }]}>
          <AppText style={styles.text} numberOfLines={1} ellipsizeMode="middle">
            {text}
          </AppText>
        </Animated.View>
      )}
    </View>
  );
}

const styles = StyleSheet.create({
  // Clips the notice, so that it doesn't cover the header above.
  frame: {
    position: 'absolute',
    top: 0,
    left: 10,
    right: 10,
    paddingBottom: 6,
    overflow: 'hidden',
    pointerEvents: 'none',
  },
  tip: {
    minHeight: height,
    borderRadius: height / 2,
    paddingHorizontal: 13,
    justifyContent: 'center',
  },
  text: { color: color.white, fontSize: font.body, textAlign: 'center' },
});
