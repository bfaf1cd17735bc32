import { t } from '#/core/i18n';
import { logError } from '#/core/log';
import type { MaybeNavigator } from '#/core/session';
import { TaskItemStates, type TodoTask } from '#/offline/projectQueues';
import { checkCacheFormInfo, setCurrentTodoTaskInfo } from '#/offline/waitingForms';
import { MessageOpener } from '#/rights/messages/MessageOpener';
import { worksOffline } from '#/transport/network/connection';
import { Toast } from '#/widgets/overlay/Toast';

interface MobileLink {
  name?: string;
  offlineUrl?: string;
  localUrl?: string;
  params?: object;
}

/** A button of a to-do, which opens its record with a link of its own. */
export interface TodoAction {
  mobile?: MobileLink;
}

const linkOf = ({ link }: TodoTask): TodoAction => {
  try {
    return JSON.parse(link || '{}') ?? {};
  } catch (error) {
    logError('link of a to-do', error);
    return {};
  }
};

/** Opens the record of a to-do. In offline mode, this is only possible if the to-do has not been answered yet. */
export const openTodo = (todo: TodoTask, navigation: MaybeNavigator, action: TodoAction = linkOf(todo)): void => {
  const isOffline = worksOffline();
  if (isOffline && todo.state && !TaskItemStates.isEqual(todo.state, TaskItemStates.taskPending)) {
    Toast.info(checkCacheFormInfo(todo.formId, todo.dataType) || t('当前处于离线模式，功能暂时无法使用'));
    return;
  }
  const { mobile } = action;
  if (!mobile) return;
  const localUrl = isOffline && mobile.offlineUrl?.replaceAll('{taskId}', todo.dataKey);
  setCurrentTodoTaskInfo(todo);
  // The page expects the parameters beside its name. Its rights depend on the module code.
  const target = { moduleCode: todo.moduleCode, ...mobile.params, ...mobile, ...(localUrl && { localUrl }) };
  const link = JSON.stringify({ ...action, mobile: target });
  void MessageOpener.openMessage(navigation, { messageType: 'NOTIFICATION', link });
};
