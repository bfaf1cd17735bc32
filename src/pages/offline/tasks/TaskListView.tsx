/*
 * Lists the items that one tab selects from a queue. Each load copies and sorts them, and each row
 * goes to the cell component that the tab's config names or supplies. A notice on the queue's
 * topic or a call of `fetchData` loads the list again. Cells only report gestures, which
 * `onCellAction` turns into actions on the item and the queue.
 */
import { type Ref, useCallback, useImperativeHandle } from 'react';
import { findViewByKey } from '#/core/lookup';
import type { AnyComponent } from '#/core/registry';
import { queueTopic, type TaskItem, type TaskQueue } from '#/offline/projectQueues';
import type { MenuNavigation } from '#/shell/menu';
import { RecordList } from '#/widgets/lists/RecordList';
import type { RowInfo } from '#/widgets/lists/SectionedList';
import type { ListRow } from '#/widgets/lists/sections';
import { useRecords } from '#/widgets/lists/useRecords';
import { NoDataView } from '#/widgets/NoDataView';
import { type CellActions, type CellActionType, usualActions } from './cellActions';

/** The list of one tab. */
interface TaskListEntry {
  taskQuene: TaskQueue;
  loadData: () => TaskItem[];
  config: { viewType: string | AnyComponent; cellActions?: () => CellActions };
}

interface CellAction {
  actionType: CellActionType;
  item: ListRow<TaskItem>;
}

export interface TaskCellProps {
  item: ListRow<TaskItem>;
  index: number;
  onCellAction: (action: CellAction) => void;
  navigation?: MenuNavigation;
}

export interface TaskListHandle {
  fetchData: () => void;
}

interface Props {
  ref?: Ref<TaskListHandle>;
  menuItem: TaskListEntry;
  navigation?: MenuNavigation;
}

/** Items without a change time keep their order. */
const newestFirst = (a: TaskItem, b: TaskItem) => (a.mtime && b.mtime ? b.mtime - a.mtime : 0);

const keyOf = ({ key }: ListRow<TaskItem>) => key;

/** The current items of one tab of a queue. */
export function TaskListView({ ref, menuItem, navigation }: Props) {
  const { taskQuene, loadData, config } = menuItem;
  const { viewType, cellActions } = config;
  const list = useRecords({
    // Copy the items, because the queue keeps changing them.
    load: () =>
      [...loadData()]
        .sort(newestFirst)
        .map((value): ListRow<TaskItem> => ({ key: `key_sld_${value.id}`, value: { ...value } })),
    query: null,
    reloadOn: [queueTopic(taskQuene.type)],
    keyOf,
  });
  // Without a dependency list, the handle is made again after each render and so holds the current
  // `reload`.
  useImperativeHandle(ref, () => ({ fetchData: list.reload }));
  const Cell = typeof viewType === 'string' ? findViewByKey(viewType) : viewType;

  const onCellAction = useCallback(
    ({ actionType, item }: CellAction) => {
      // Looked up when the report arrives, not when the row is drawn, so a switch to offline mode
      // also affects rows already on the screen.
      const actions = cellActions?.() ?? usualActions;
      // The action gets the copy made by `load`. Setting a field on it would not change the
      // queue's own item.
      actions[actionType]?.(item.value, taskQuene);
    },
    [cellActions, taskQuene],
  );
  const renderRow = useCallback(
    ({ item, index }: RowInfo<ListRow<TaskItem>>) => Cell && <Cell {...{ item, index, onCellAction, navigation }} />,
    [Cell, onCellAction, navigation],
  );
  return <RecordList list={list} renderRow={renderRow} empty={<NoDataView />} contentStyle={{ paddingTop: 10 }} />;
}
