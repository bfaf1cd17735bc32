/*
 * Draws the card of one task from the row that `TaskListView` hands over. The texts, the photo and
 * the time lines come from fields that only some tasks carry, so each part is left out or replaced
 * when its field is missing. The card does not act on the task itself: a tap, a long press and a
 * tap on the state become reports, and the list looks up the matching action.
 */
import { Image, Pressable, StyleSheet, View } from 'react-native';
import { formatDataSize, formatUnixtimestamp } from '#/core/constants';
import { t } from '#/core/i18n';
import { isLocalId } from '#/core/ids';
import { color, font, lineHeight, radius, space } from '#/core/tokens';
import { type FormTask, type TaskItem, TaskItemStates } from '#/offline/projectQueues';
import { AppText } from '#/widgets/AppText';
import { loadIcon } from '#/widgets/icons/icons';
import { ThumbnailImage } from '#/widgets/media/ThumbnailImage';
import { taskIcon } from '../taskIcon';
import type { TaskCellProps } from './TaskListView';
import { TaskStateView } from './TaskStateView';

const { isEqual, taskPending } = TaskItemStates;

/** Additional members that some items have. */
type Details = Partial<Pick<FormTask, 'formId' | 'title' | 'content' | 'body' | 'page'>> & {
  name?: string;
  icon?: string;
  moduleCode?: string;
  size?: number;
};

/**
 * Without a `formId`, the title counts only beside a content. Title "A" and content "B" give two
 * lines, while title "A" alone gives just the translated task name.
 */
const textOf = ({ taskName, formId, title, name, content }: TaskItem & Details): string => {
  if (!formId) return [content && title, content || t(taskName)].filter(Boolean).join('\n');
  // A number that exists only on this device means nothing to the user.
  const number = isLocalId(formId) ? '' : ` ${formId}`;
  // Title "A", content "B" and the number 12, if it is not local, give "A 12" above "B". With
  // neither content nor name, the second line is empty.
  return `${title || name || taskName}${number}\n${content || name || ''}`;
};

/** The description of the record that a form answers. Users recognise it more easily than a number. */
const subjectOf = ({ page }: Details): string | undefined => Object(Object(page?.about).inspectionInfo).description;

/** The first photo of a form. */
const photoOf = ({ body }: Details) => (body as { files?: { objectId?: string }[] } | undefined)?.files?.[0]?.objectId;

/** A task with its times, its error and its state. */
export function TaskListCellView({ item, onCellAction }: TaskCellProps) {
  // The cast checks nothing at run time, so each of the added members may be undefined.
  const task = item.value as TaskItem & Details;
  const { mtime, updateTime, size, errorMsg, taskItemState } = task;
  const photo = photoOf(task);
  // Naming the type returns a handler that ignores the press event, so only the type and the row
  // reach the list.
  const reportAction = (actionType: 'itemClick' | 'itemLongClick' | 'onMore') => () =>
    onCellAction({ actionType, item });
  // A time or size of 0 counts as missing, because `&&` then yields 0 and the filter drops it.
  // Each line is also its React key, and the labels keep the keys apart when both times are equal.
  const lines = [
    subjectOf(task),
    // An item that was never downloaded has no download time.
    mtime && !isEqual(taskItemState, taskPending) && `${t('离线:')}${formatUnixtimestamp(mtime)}`,
    updateTime && `${t('单据:')}${formatUnixtimestamp(updateTime)}`,
    size && `${t('大小')}${formatDataSize(size)}`,
  ].filter((line): line is string => !!line);
  return (
    <View style={styles.card}>
      <Pressable
        role="button"
        style={({ pressed }) => [styles.main, pressed && styles.pressed]}
        onPress={reportAction('itemClick')}
        onLongPress={reportAction('itemLongClick')}
      >
        {photo ? (
          <ThumbnailImage objectId={photo} style={styles.icon} />
        ) : (
          <Image source={loadIcon(taskIcon(task))} style={styles.icon} />
        )}
        <View style={styles.texts}>
          <AppText style={styles.content}>{textOf(task)}</AppText>
          {lines.map((line) => (
            <AppText key={line} style={styles.line}>
              {line}
            </AppText>
          ))}
          {!!errorMsg && <AppText style={[styles.line, styles.error]}>{errorMsg}</AppText>}
        </View>
      </Pressable>
      <TaskStateView data={task} onPress={reportAction('onMore')} />
    </View>
  );
}

const styles = StyleSheet.create({
  card: {
    flexDirection: 'row',
    alignItems: 'center',
    marginHorizontal: space.card,
    marginBottom: 10,
    borderRadius: radius.card,
    backgroundColor: color.white,
  },
  main: { flex: 1, flexDirection: 'row', gap: 12, padding: space.card },
  pressed: { opacity: 0.5 },
  icon: { width: 42, height: 42 },
  texts: { flex: 1 },
  content: { color: color.text, fontSize: font.value, lineHeight: lineHeight(font.value) },
  line: { marginTop: 4, color: color.hint, fontSize: font.note },
  error: { color: color.errorText, fontSize: font.body },
});
