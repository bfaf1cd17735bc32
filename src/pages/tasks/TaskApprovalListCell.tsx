/*
 * Draws a task as a card with its subject, state, sender and times, and opens its details on a
 * tap. The lines for the sender and the deadline appear only if the task has these values.
 */
import { formatDate } from '#/core/date';
import { t } from '#/core/i18n';
import { type MaybeNavigator, storage } from '#/core/session';
import { RecordCard, StateTag } from '#/records';
import type { ApprovalTask } from '#/services/tasks';
import { taskState } from './states';

interface Props {
  item: ApprovalTask;
  navigation?: MaybeNavigator;
}

/** A task in a list. */
export const TaskApprovalListCell = ({ item, navigation }: Props) => (
  <RecordCard
    title={item.subject ?? ''}
    isName
    icon="icon_doc_task_create"
    state={item.state && <StateTag {...taskState(item)} />}
    lines={[
      item.startorName && `${t('发起人:')} ${item.startorName}`,
      `${t('发布时间:')} ${formatDate(item.startTime, 'yyyy/MM/dd hh:mm')}`,
      !!item.deadLine && `${t('时间期限:')} ${formatDate(item.deadLine, 'yyyy/MM/dd hh:mm')}`,
    ]}
    onPress={() => storage.pushNext(navigation, 'TaskApprovalDetailPage', { item })}
  />
);
