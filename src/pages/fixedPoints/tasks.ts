import { formatDate } from '#/core/date';
import { t } from '#/core/i18n';
import { type Id, sameId } from '#/core/ids';
import { stateTag } from '#/core/tokens';
import { isExecutor } from '#/rights/persons';
import { predicates } from '#/rights/predicates';
import type { FixPointTask } from '#/services/fixedPoints';

export const STATE_WAITING = 0;
export const STATE_DONE = 1;
export const STATE_LATE = 2;

export const STATE_RESULT_NORMAL = 'NORMAL';
export const STATE_RESULT_NOT_NORMAL = 'NOT_NORMAL';

const states = [
  { state: STATE_WAITING, text: '待巡视', colours: stateTag.waiting },
  { state: STATE_DONE, text: '已完成', colours: stateTag.done },
  { state: STATE_LATE, text: '已逾期', colours: stateTag.act },
];

const stateOf = (state: Id | undefined) => states.find((one) => sameId(one.state, state));

export const getStateText = (state: Id | undefined): string => t(stateOf(state)?.text ?? '');

/** The name of a task's state. For an unsent record, says that it is waiting on this device. */
export const getStateTag = ({ state, unsent }: FixPointTask) => {
  if (unsent?.problem) return { text: t('同步失败'), colours: stateTag.act };
  if (unsent) return { text: t('待同步'), colours: stateTag.waiting };
  return { text: getStateText(state), colours: stateOf(state)?.colours ?? stateTag.draft };
};

const types: Record<string, string | undefined> = { DAY: '日巡', WEEK: '周巡', MONTH: '月巡', TEMP: '临时巡视' };

export const getTypeName = (taskType?: string): string => t(types[taskType ?? 'TEMP'] ?? '');

/** The day of a task, or its first and last day. */
export const getShowDate = ({ taskStartDate, taskEndDate }: FixPointTask): string => {
  const days = [taskStartDate, taskEndDate].map((time) => formatDate(time, 'yyyy-MM-dd')).filter(Boolean);
  return [...new Set(days)].join(` ${t('至')} `);
};

export const isSubmitted = ({ committed }: FixPointTask): boolean => !!committed && Number(committed) !== 0;
/** The record was begun and saved, so the code doesn't have to be scanned again. */
export const isSaved = ({ committed }: FixPointTask): boolean =>
  committed !== undefined && committed !== null && !isSubmitted({ committed } as FixPointTask);

/** Whether the user may work on tasks. */
const getCreateProblemAuthority = (): boolean => predicates.isCreateFixPoint();

const isOwn = (task: FixPointTask) => getCreateProblemAuthority() && isExecutor(task);

export const mayRecord = (task: FixPointTask): boolean => isOwn(task) && !isSubmitted(task);
export const mayRaiseBill = (task: FixPointTask): boolean =>
  isOwn(task) && isSubmitted(task) && task.qualified === false && !task.questionId;
export const mayRemove = (task: FixPointTask): boolean => isSubmitted(task) && predicates.isDeleteFixPointTask();
