import { formatUnixtimestampSimple } from '#/core/constants';
import { daysFromToday } from '#/core/days';
import { t } from '#/core/i18n';
import { type Id, sameId } from '#/core/ids';
import type { Values } from '#/forms/engine';
import type { MediaFile } from '#/media/files/mediaFile';
import type { CheckItem, CheckUser, CurrentProcedure } from '#/services/inspectionForms';
import { numbered } from '../forms';

/** The values of the fields. */
interface CheckInput {
  /** The ids of the selected items. */
  ticked: Id[];
  description?: string;
  photos?: MediaFile[];
  videos?: MediaFile[];
  checkUsers: CheckUser[];
  checkDate?: number;
}

export const inputOf = (values: Values) => values as unknown as CheckInput;

export const nameOf = ({ currentIndex, procedureName }: CurrentProcedure) =>
  numbered(currentIndex ?? '', procedureName);

/** The items of the procedure that are not checked yet. */
export const uncheckedItems = ({ procedureItems = [] }: CurrentProcedure): CheckItem[] =>
  procedureItems.filter((item) => !item.isChecked);

/** The items that the user has selected, except items of another procedure and those that others have checked since. */
export const selectedItems = ({ ticked }: CheckInput, procedure: CurrentProcedure): CheckItem[] =>
  uncheckedItems(procedure)
    .filter(({ itemId }) => ticked.some((id) => sameId(id, itemId)))
    .map((item) => ({ ...item, isChecked: true }));

const midnight = (time: number) => new Date(time).setHours(0, 0, 0, 0);

/** Returns why a check can't be sent, or undefined. */
export function problemOf(values: Values, procedure: CurrentProcedure) {
  const { procedureId, lastCompletionDate: last } = procedure;
  const input = inputOf(values);
  const { description, checkUsers, checkDate } = input;
  if (checkDate && last && midnight(checkDate) < midnight(last)) {
    return `${t('检查日期不能早于上一工序的关闭日期：')}${formatUnixtimestampSimple(last)}`;
  }
  if (checkDate && daysFromToday(checkDate) > 0) return t('检查日期不能晚于今天');
  const missing = [
    !procedureId && t('工序信息'),
    !selectedItems(input, procedure).length && t('检查内容'),
    !description && t('检查记录'),
    !checkDate && t('检查日期'),
    !checkUsers.length && t('检查人'),
  ].filter(Boolean);
  return missing.length ? `${t('请先填写')} ${missing.join(',')}` : undefined;
}
