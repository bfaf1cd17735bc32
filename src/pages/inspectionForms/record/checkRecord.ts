import { formatUnixtimestampSimple } from '#/core/constants';
import { t } from '#/core/i18n';
import type { Values } from '#/pages/common/forms/engine';
import type { MediaFile } from '#/pages/common/media/mediaFile';
import type { CheckItem, CheckUser, CurrentProcedure } from '#/services/inspectionForms';

/** What the fields hold. */
export interface CheckInput {
  items: CheckItem[];
  description?: string;
  photos?: MediaFile[];
  videos?: MediaFile[];
  checkUsers: CheckUser[];
  checkDate?: number;
}

export const inputOf = (values: Values) => values as unknown as CheckInput;

export const tickedIn = ({ items }: CheckInput): CheckItem[] => items.filter((item) => item.isChecked);

const midnight = (time: number) => new Date(time).setHours(0, 0, 0, 0);

/** Why a record cannot be sent, or nothing. */
export function problemOf(values: Values, { procedureId, lastCompletionDate: last }: CurrentProcedure) {
  const input = inputOf(values);
  const { description, checkUsers, checkDate } = input;
  if (checkDate && last && midnight(checkDate) < midnight(last)) {
    return `${t('检查日期不能早于上一工序的关闭日期：')}${formatUnixtimestampSimple(last)}`;
  }
  const missing = [
    !procedureId && t('工序信息'),
    !tickedIn(input).length && t('检查内容'),
    !description && t('检查记录'),
    !checkDate && t('检查日期'),
    !checkUsers.length && t('检查人'),
  ].filter(Boolean);
  return missing.length ? `${t('请先填写')} ${missing.join(',')}` : undefined;
}
