import { t } from '#/core/i18n';
import type { Id } from '#/core/ids';
import * as api from './api/fixedPoints';
import { writeBill } from './bills/write';

export * from './api/fixedPoints';

/** All tasks that match, in the form of a page, each with the time by which it is due. */
export const getFixPointInspectionList = async (filter: api.TaskQuery): Promise<{ data: Required<api.TaskPage> }> => {
  const tasks = (await api.getFixPointInspectionList(filter))?.data;
  const content = (tasks ?? []).map((task) => ({ ...task, updateTime: task.taskEndDate }));
  return { data: { content, totalPages: content.length ? 1 : 0 } };
};

interface CodeProblem {
  projectId: Id;
  props: { description: string; pointId?: Id };
}

/** Tells that the code of a point cannot be read, also where there is no network. */
export const SubmitScanCodeError = ({ projectId, props }: CodeProblem, submitKey?: string) => {
  const title = t('二维码故障');
  return writeBill(`${api.tasks(projectId)}/qrCodeProblem`, {
    method: 'POST',
    body: props,
    submitKey,
    waiting: { dataType: 'fixedPoint', taskName: title, title, content: props.description },
  });
};
