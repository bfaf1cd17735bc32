import type { Id } from '#/core/ids';
import { readList } from '#/transport/ask';

/** The approval process for one kind of record. */
export interface Flow {
  id: Id;
  name: string;
  formId?: Id;
  processDefinitionId?: Id;
  formName?: string;
}

/** The approval processes that a form of the module may start. */
export const getFlowsForStart = (moduleCode: string, mgtGroupId: Id) =>
  readList<Flow>('/flow-app/v4/flow-definitions/query-for-start', { formId: `flow/${moduleCode}`, mgtGroupId });
