import { formatUnixtimestamp, QC_STATE_REVIEWED, TYPE_CODE_QUALITY_PRACTICE, toQcStateShow } from '#/core/constants';
import type { Id } from '#/core/ids';
import type { FixPointTask } from '#/services/fixedPoints';
import type { ApprovalTask } from '#/services/tasks';
import type { PendingInspection, PlanNode } from '#/services/todo';

export const TO_DO_TYPE_SAFETY = 'TO_DO_TYPE_SAFETY';
export const TO_DO_TYPE_STATISTIC = 'TO_DO_TYPE_STATISTIC';
export const TO_DO_TYPE_FIX = 'TO_DO_TYPE_FIX';
/** @public */
export const TO_DO_TYPE_PLAN = 'TO_DO_TYPE_PLAN';
export const TO_DO_TYPE_TASK = 'TO_DO_TYPE_TASK';

/** A record that the user has to deal with, together with the data for lists of mixed records. */
export interface ToDoItem {
  id: Id;
  toDoType: string;
  /** In milliseconds. The list is sorted by this time. */
  updateTime?: number;
  showTime?: string;
  /** The position in the list of its own type. */
  index?: number;
  /** The other properties of the record. */
  [member: string]: unknown;
}

const show = (time: number | undefined) => (time ? formatUnixtimestamp(time) : '');

export const fromSafety = (records: PendingInspection[]): ToDoItem[] =>
  records.map((record, index) => ({
    ...record,
    toDoType: TO_DO_TYPE_SAFETY,
    showTime: show(record.updateTime),
    index,
  }));

export const fromStatistics = (records: PendingInspection[]): ToDoItem[] =>
  records.map((record, index) => {
    const { inspectionType, qcState, updateTime, createTime, files } = record;
    const isPraise = inspectionType === TYPE_CODE_QUALITY_PRACTICE && qcState === QC_STATE_REVIEWED;
    return {
      ...record,
      toDoType: TO_DO_TYPE_STATISTIC,
      showTime: show(updateTime || createTime),
      qcStateShow: isPraise ? '' : toQcStateShow(qcState),
      url: files?.[0]?.url,
      index,
    };
  });

export const fromFixPoints = (records: FixPointTask[]): ToDoItem[] =>
  records.map((record) => ({ ...record, toDoType: TO_DO_TYPE_FIX, updateTime: record.taskEndDate }));

const due = (toDoType: string, id: Id, time: number | undefined, index: number): ToDoItem => ({
  id,
  toDoType,
  showTime: show(time),
  updateTime: time,
  index,
});

export const fromTasks = (records: ApprovalTask[]): ToDoItem[] =>
  records.map((record, index) => ({ ...record, ...due(TO_DO_TYPE_TASK, record.id, record.deadLine, index) }));

export const fromPlanNodes = (records: PlanNode[]): ToDoItem[] =>
  records.map((record, index) => ({ ...record, ...due(TO_DO_TYPE_PLAN, record.id, record.plannedEndDate, index) }));

/** Sorts by time, earliest first. Items with the same time keep their order. */
export const byTime = (items: ToDoItem[]): ToDoItem[] =>
  [...items].sort((a, b) => (a.updateTime ?? 0) - (b.updateTime ?? 0));
