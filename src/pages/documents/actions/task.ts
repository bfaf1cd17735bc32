import type { MaybeNavigator } from '#/core/session';
import type { FileOption } from '#/preview';
import { TaskCreateLauncher } from '#/records/tasks/TaskCreateLauncher';

/** Creates a task about a file. The task gets a copy of the file; `docParams` are used to open it from the form. */
export function createTask(navigation: MaybeNavigator, { digest, ...docParams }: FileOption): void {
  const { containerId = '', fileId, name = '', size = 0 } = docParams;
  // Integrated models are made of several files, so there is none to copy.
  const file = fileId ? { workspaceId: containerId, fileId, name, digest, length: size } : undefined;
  void TaskCreateLauncher.show({ navigation, taskParams: { docParams, file } });
}
