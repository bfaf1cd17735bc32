/*
 * Draws a downloaded to-do as a record card with its picture, times and buttons. A tap on the card
 * or on a button goes straight to `openTodo`, while a long press is reported to the list, which
 * knows the action. The tip at the bottom depends on `state`, which belongs to the answering form,
 * and not on the state of the download.
 */
import type { ReactNode } from 'react';
import { Image, StyleSheet, View } from 'react-native';
import { formatUnixtimestamp, toQcStateShow } from '#/core/constants';
import { t } from '#/core/i18n';
import { color, font, space, stateTag } from '#/core/tokens';
import { type TaskItemState, TaskItemStates, type TodoTask } from '#/offline/projectQueues';
import { RecordCard, type StateColours, StateTag } from '#/records';
import { worksOffline } from '#/transport/network/connection';
import { AppText } from '#/widgets/AppText';
import { loadIcon } from '#/widgets/icons/icons';
import { taskIcon } from '../taskIcon';
import { openTodo, type TodoAction } from '../tasks/openTodo';
import type { TaskCellProps } from '../tasks/TaskListView';

const { isEqual, taskPending, syncWaiting, synchronized, syncFailed } = TaskItemStates;
/**
 * `tipOf` puts this icon before the text and `toSend` after it. An answer waiting to be sent gets
 * both, a synchronized one only this one, and a failed one only `toSend`.
 */
const kept = 'icon_setting_offline_finished';
const toSend = 'icon_setting_offline_sync';

/** The state of the form that answers the to-do, with icons before and after the text. */
const tipOf = (state?: TaskItemState): (string | undefined)[] => {
  const name = state && t(state.name);
  if (isEqual(state, taskPending)) return [undefined, name];
  if (isEqual(state, syncWaiting)) return [kept, name, toSend];
  if (isEqual(state, synchronized)) return [kept, name];
  if (isEqual(state, syncFailed)) return [undefined, name, toSend];
  return [undefined, t('单据详情')];
};

/**
 * Shown only when the to-do has no buttons of its own.
 */
function StateTip({ state }: Pick<TodoTask, 'state'>) {
  const [before, text, after] = tipOf(state);
  return (
    <View style={styles.tip}>
      {!!before && <Image source={loadIcon(before)} style={styles.mark} />}
      <AppText style={styles.tipText}>{text}</AppText>
      {!!after && <Image source={loadIcon(after)} style={styles.mark} />}
    </View>
  );
}

/** The client's label for the state or, if it has none, the server's. */
const stateTagOf = ({ qcState }: TodoTask): ReactNode => {
  // Only an object carries a title and a colour from the server. For a plain value, `title` stays
  // undefined and the colour falls back to that of waiting.
  const { title, color: text = stateTag.waiting.text } = typeof qcState === 'object' ? qcState : {};
  // The order matters: the client's label comes first, then the server's title, then a fixed text.
  // An unknown state with the title "X" leaves `known` undefined and gives a tag "X", while one
  // without a title gives the translated "待处理".
  const known = toQcStateShow(qcState) || (title ? undefined : t('待处理'));
  return known ?? <StateTag text={title ?? ''} colours={{ text, ground: stateTag.draft.ground } as StateColours} />;
};

/**
 * A missing or zero time leaves the label alone, so the row keeps its place on the card.
 */
const timeLine = (name: string, time?: number) => `${name}${time ? formatUnixtimestamp(time) : ''}`;

/** A downloaded to-do, with all details of its record. */
export function MyOfflineTaskListCellView({ item, onCellAction, navigation }: TaskCellProps) {
  const todo = item.value as TodoTask & { prevUrl?: string };
  const { name, taskName, formId, title, content, mtime, updateTime, state, prevUrl } = todo;
  // An action without a name has no text for a button, and its empty array makes `flatMap` drop
  // it. Three actions of which one is unnamed give two buttons. If none is left, the card shows
  // the tip instead.
  const actions = ((todo.actions ?? []) as TodoAction[]).flatMap((action) => {
    const text = action.mobile?.name;
    // Passing the action makes `openTodo` use this button's link in place of the to-do's own.
    return text ? [{ text, onPress: () => openTodo(todo, navigation, action) }] : [];
  });
  // Reports nothing in offline mode. The tab of downloaded to-dos has no cell actions then either,
  // so allowing a long press offline takes a change in both places.
  const hold = () => {
    if (!worksOffline()) onCellAction({ actionType: 'itemLongClick', item });
  };
  return (
    <RecordCard
      isName
      icon={taskIcon(todo)}
      title={`${name || taskName} ${formId ?? ''}`}
      state={stateTagOf(todo)}
      label={title}
      actions={actions}
      tip={!actions.length && <StateTip state={state} />}
      onPress={() => openTodo(todo, navigation)}
      onLongPress={hold}
    >
      <View style={styles.body}>
        <Image source={prevUrl ? { uri: prevUrl } : loadIcon('icon_default_image')} style={styles.picture} />
        <View style={styles.texts}>
          <AppText style={styles.title}>{title}</AppText>
          <AppText style={styles.line}>{content}</AppText>
          <AppText style={styles.line}>{timeLine(t('操作：'), mtime)}</AppText>
          <AppText style={styles.line}>{timeLine(t('单据：'), updateTime)}</AppText>
        </View>
      </View>
    </RecordCard>
  );
}

const styles = StyleSheet.create({
  body: { flexDirection: 'row', gap: 12 },
  picture: { width: 80, height: 80, borderRadius: 4 },
  texts: { flex: 1, gap: 2 },
  title: { color: color.text, fontSize: font.value },
  line: { color: color.hint, fontSize: font.note },
  tip: {
    minHeight: 40,
    flexDirection: 'row',
    alignItems: 'center',
    justifyContent: 'flex-end',
    gap: 6,
    paddingHorizontal: space.card,
    borderTopWidth: 1,
    borderColor: color.line,
  },
  tipText: { color: color.textSecond, fontSize: font.body },
  mark: { width: 18, height: 18 },
});
