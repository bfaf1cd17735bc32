/*
 * Finds measurement bills within the current project, tells how the member is related to them, and
 * merges and checks measured results. It keeps no state of its own; callers pass in the bill,
 * items or form values.
 */
import type { Context } from '../context';
import {
  type ItemRecord,
  type MeasurementBill,
  type MeasurementState,
  measurementBills,
} from '../data/measurement/measurementBills';
import { need } from '../recordLists';
import { Refusal } from '../refusal';

export type Id = number | string;

export const check = 'Measurement_Check';

export const ofProject = (context: Context) => context.ofProject(measurementBills);

export const isMine = (context: Context, { creatorId }: MeasurementBill) => String(creatorId) === context.member.id;

export const bill = (context: Context, id: Id = context.param('id')) => need(ofProject(context), id);

export const isAssigned = (context: Context, { assignmentUsers }: MeasurementBill) =>
  assignmentUsers.some((one) => String(one.userIdTo) === context.member.id);

/** Replaces the records of the same items. */
export const withRecords = (items: ItemRecord[], records: ItemRecord[] = []) =>
  items.map((item) => {
    // Ids are compared as text because they may be numbers or strings. A record's fields win over
    // the item's, items without a record stay as they are, and records for unknown items are
    // dropped.
    const measured = records.find((one) => String(one.itemId) === String(item.itemId));
    return measured ? { ...item, ...measured } : item;
  });

export interface Form {
  baseInfo?: Record<string, unknown> & { items?: ItemRecord[] };
  stateInfo?: Record<string, unknown> & { records?: ItemRecord[] };
  records?: ItemRecord[];
}

export const failedState = (one: MeasurementBill): MeasurementState =>
  one.needRectification ? 'unrectified' : 'unqualified';

/** Checks that every item has a result, and that a rectification has a deadline and a responsible person. */
export function checkResult(items: ItemRecord[], { needRectification, ...result }: Record<string, unknown>) {
  // Tests the type, since false is a valid result while a missing isOk is not. The length test is
  // needed because some() finds nothing wrong in an empty list.
  if (!items.length || items.some((one) => typeof one.isOk !== 'boolean')) {
    throw new Refusal(400, '请填写完整测量信息');
  }
  const isMissing = ['lastRectificationDate', 'constructionCompanyId', 'responsibleUserId'].some(
    (name) => !result[name],
  );
  if (needRectification && isMissing) throw new Refusal(400, '请填写完整整改信息');
}
