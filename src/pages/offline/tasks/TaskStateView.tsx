/*
 * Shows the state of a task as a picture, a progress ring or a word that can be tapped. `Face`
 * chooses by the state code: waiting gives an icon, running gives a ring, and other states give
 * their translated name in a colour. Progress arrives as events on a topic for each item, and only
 * a running item listens to them.
 */
import { useEffect, useState } from 'react';
import { ActivityIndicator, Image, StyleSheet } from 'react-native';
import { t } from '#/core/i18n';
import { AppTheme } from '#/core/theme';
import { color, font, size, stateTag } from '#/core/tokens';
import { sendingTopic, type TaskItem, TaskItemStates } from '#/offline/projectQueues';
import { on } from '#/platform/events';
import { AppText } from '#/widgets/AppText';
import { loadIcon } from '#/widgets/icons/icons';
import { CircleProgressView } from '#/widgets/progress/CircleProgressView';
import { TouchTarget } from '#/widgets/TouchTarget';

const { finished, waiting, failed, running } = TaskItemStates;

/** The progress of the work on an item. */
const useProgress = (id: string) => {
  // Until the first event arrives, the ring stands at 0 of 100.
  const [state, setState] = useState({ progress: 0, total: 100 });
  useEffect(
    () =>
      on(sendingTopic(id), (key, done, all) => {
        // The values may come as text or be missing. "30" and "120" give 30 of 120, while a
        // missing total becomes NaN, which makes the sum below NaN, so the event is ignored and
        // the last progress stays.
        const [progress = Number.NaN, total = Number.NaN] = [done, all].map((value) =>
          Number.parseInt(String(value), 10),
        );
        if (key === id && !Number.isNaN(progress + total)) setState({ progress, total });
      }),
    [id],
  );
  return state;
};

function Running({ id }: { id: string }) {
  const { progress, total } = useProgress(id);
  return (
    <CircleProgressView
      progress={progress}
      totalNum={total}
      raduis={16}
      progressColor={AppTheme.primaryColor}
      progressBaseColor={color.lineDay}
    >
      <ActivityIndicator size="small" color={AppTheme.primaryColor} accessibilityLabel={t('加载中')} />
    </CircleProgressView>
  );
}

/**
 * States without an entry here take the colour `open` in `Face`. A finished item therefore keeps
 * its hint colour even if `isDataUpdate` is set.
 */
const tints: Record<string, string> = {
  [finished.stateCode]: color.hint,
  [failed.stateCode]: stateTag.act.text,
};

function Face({ data }: { data: TaskItem }) {
  const { stateCode, name } = data.taskItemState;
  if (stateCode === waiting.stateCode) return <Image source={loadIcon('icon_doc_waiting')} style={styles.picture} />;
  if (stateCode === running.stateCode) return <Running id={data.id} />;
  const open = data.isDataUpdate ? AppTheme.primaryColor : stateTag.waiting.text;
  return <AppText style={[styles.text, { color: tints[stateCode] ?? open }]}>{t(name)}</AppText>;
}

/** The state of an item. A tap on it acts on the item. */
export function TaskStateView({ data, onPress }: { data: TaskItem; onPress?: () => void }) {
  // Must stay before the rest, because the label and `Face` read the state without checking it.
  if (!data.taskItemState?.stateCode) return null;
  return (
    <TouchTarget
      role="button"
      aria-label={t(data.taskItemState.name)}
      reach={0}
      style={({ pressed }) => [styles.state, pressed && styles.pressed]}
      onPress={onPress}
    >
      <Face data={data} />
    </TouchTarget>
  );
}

const styles = StyleSheet.create({
  state: { minWidth: 64, minHeight: size.target, alignItems: 'center', justifyContent: 'center', paddingHorizontal: 8 },
  pressed: { opacity: 0.5 },
  picture: { width: 28, height: 28 },
  text: { fontSize: font.body },
});
