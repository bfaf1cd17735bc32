import { findViewByKey } from '#/core/lookup';
import { storage } from '#/core/session';
import { GroupListCellView } from '#/records/menuLists/GroupListCellView';
import {
  refreshListAndNumber,
  TO_DO_TYPE_FIX,
  TO_DO_TYPE_SAFETY,
  TO_DO_TYPE_STATISTIC,
  TO_DO_TYPE_TASK,
  type ToDoItem,
} from '#/records/todo';
import type { ApprovalTask } from '#/services/tasks';
import { planNodeOf } from './planNodeOf';
import { TaskApprovalListCell } from './TaskApprovalListCell';

/** A record that waits for the user, with the card of its feature. */
export function ToDoCell({ item }: { item: ToDoItem }) {
  const row = { key: String(item.id), value: item };
  switch (item.toDoType) {
    case TO_DO_TYPE_SAFETY: {
      const Card = findViewByKey('SafetyOfflineListItem');
      return Card ? <Card item={row} /> : null;
    }
    case TO_DO_TYPE_FIX: {
      const Card = findViewByKey('FixPointInspectionListCell');
      return Card ? <Card item={item} /> : null;
    }
    case TO_DO_TYPE_STATISTIC:
      return <GroupListCellView item={row as never} index={item.index ?? 0} />;
    case TO_DO_TYPE_TASK: {
      const task = item as unknown as ApprovalTask;
      const node = task.targetType === 'PlanTrackToDo' && planNodeOf(task);
      const Card = node && findViewByKey('PlanTrackToDoCell');
      const plain = <TaskApprovalListCell item={task} />;
      // Nodes of plans have their own card. If the node cannot be loaded, the card shows an ordinary task.
      return Card ? (
        <Card {...node} projectId={storage.loadProject()} refreshData={refreshListAndNumber} otherwise={plain} />
      ) : (
        plain
      );
    }
    default:
      return null;
  }
}
