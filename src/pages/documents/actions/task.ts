import type { MaybeNavigator } from '#/core/session';
import type { FileOption } from '#/preview';
import { TaskCreateLauncher } from '#/records/tasks/TaskCreateLauncher';

/** Starts a task about a file, which carries a copy of it; `docParams` open the file while the task is made. */
export function createTask(navigation: MaybeNavigator, { digest, ...docParams }: FileOption): void {
  const { containerId = '', fileId = '', name = '', size = 0 } = docParams;
  const file = { workspaceId: containerId, fileId, name, digest, length: size };
  void TaskCreateLauncher.show({ navigation, taskParams: { docParams, file } });
}
