import { t } from '#/core/i18n';
import type { Id } from '#/core/ids';
import { query } from '#/transport/query';
import type { Proof } from '#/transport/receipt';
import { writeBill } from '../bills/write';
import * as api from './api';

export * from './api';

/** All matching tasks as one page. `updateTime` is the time when a task is due. */
export const getFixPointInspectionList = async (filter: api.TaskQuery): Promise<{ data: Required<api.TaskPage> }> => {
  const tasks = (await api.getFixPointInspectionList(filter))?.data;
  const content = (tasks ?? []).map((task) => ({ ...task, updateTime: task.taskEndDate }));
  return { data: { content, totalPages: content.length ? 1 : 0 } };
};

interface Report<Props> {
  projectId: Id;
  props: Props;
}

/** A report that belongs to no task is queued without a network, like any other form. */
const report = (
  title: string,
  path: string,
  { projectId, props }: Report<{ description?: string }>,
  submitKey?: string,
  proof?: Proof,
) =>
  writeBill(`${api.tasks(projectId)}/${path}`, {
    method: 'POST',
    body: props,
    submitKey,
    proof,
    waiting: { dataType: 'fixedPoint', taskName: title, title, content: props.description ?? '' },
  });

/** Reports that the QR code of a point cannot be read. */
export const SubmitScanCodeError = (given: Report<{ description: string; pointId?: Id }>, submitKey?: string) =>
  report(t('二维码故障'), 'qrCodeProblem', given, submitKey);

/** Submits an unplanned visit and returns the id of its task. */
export const createFixPointInspectionInfoTemporary = (
  { pointId, ...given }: Report<api.PointRecord> & { pointId: Id },
  submitKey?: string,
) => report(t('临时巡视'), `temporary?${query({ pointId })}`, given, submitKey, 'id');
