import type { Id } from '#/core/ids';
import * as api from './api';

export {
  flowEngineServiceHistoryActivityInstances,
  flowTasksBeforeTasks,
  flowTasksComplete,
  flowTasksHistory,
  flowTasksInfo,
  flowTasksReject,
  uaaAuthsAvailableTenants,
} from './api';

type Headers = Parameters<typeof api.flowTasksInfo>[1];

interface FlowQuery {
  projectId?: Id;
  /** The id of the record that is approved. */
  id?: Id;
  formId?: string;
  start?: number;
  size?: number;
}

export const flowAppMyTasksList = (headers: Headers, { projectId, id, formId, start, size }: FlowQuery) =>
  api.flowAppMyTasks(projectId, id, headers, formId, start, size);

/**
 * The step of a record's approval that waits for the user, with its form and the earlier steps. Undefined if there is
 * none.
 */
export async function flowAppMyTasks(...asked: Parameters<typeof api.flowAppMyTasks>) {
  const { data: [first] = [] } = await api.flowAppMyTasks(...asked);
  if (!first?.id) return first && { approveForms: [], beforeTasks: [], ...first };
  const { id } = first;
  const headers = asked[2];
  const { configuration } = await api.flowTasksInfo(id, headers);
  const [beforeTasks, approveForms] = await Promise.all([
    api.flowTasksBeforeTasks(id, headers),
    Promise.all(
      (configuration?.approveForm ?? []).map(async (form) => ({
        ...form,
        datasource: await api.flowTasksApproveFormFieldsDatasource(id, form.id, headers),
      })),
    ),
  ]);
  return { beforeTasks, approveForms, ...first };
}
